using System.Diagnostics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Numbers of a fixed walk through a busy station, always the same one. It judges nothing.</summary>
public static class Measure
{
    static readonly string[] walk =
    [
        "market-entrance", "register-stand", "market-entrance", "pump-1-stand", "fuel-counter-1-stand", "delivery-bay",
        "quay", "casino-ring", "zebra", "player-start",
    ];

    readonly record struct Frame(double Whole, double Physics, double Update, double Layout, double Drawing,
        PassCost Shadows, PassCost World, PassCost Interface, long Bytes);

    public static void Print(TextWriter told)
    {
        var start = Process.GetCurrentProcess().StartTime;
        double Since() => (DateTime.Now - start).TotalSeconds;
        void Row(string name, string value) => told.WriteLine($"{name,-32}{value}");

        using (var visitor = new Visitor(new() { Window = true }))
        {
            var app = visitor.App;
            app.ShowsFrames = app.Renderer!.Measures = true;
            // The start runs by the real clock, as it does for a player.
            for (var last = app.Elapsed; !BootGame.HasBooted || BootGame.PreparingStation;)
            {
                var (covered, now) = (BootGame.CoverShown, app.Elapsed);
                app.Step((now - last).TotalSeconds);
                last = now;
                if (!covered && BootGame.CoverShown)
                    Row("start to cover", $"{Since():0.00} s");
                if (Since() > 120)
                    throw new PlayException("The station did not open.", string.Join('\n', app.Log.Errors));
            }
            Row("start to ready", $"{Since():0.00} s, of which the cover insists on 1.2");
            Row("drawn by", $"{app.Machine.Chip}, {app.Size.X}×{app.Size.Y}, {app.Look.Quality.Name}");

            app.ShowsFrames = false;
            visitor.LetItGetBusy();
            app.ShowsFrames = true;
            var frames = Walk(visitor);
            frames.Sort((one, other) => one.Whole.CompareTo(other.Whole));
            foreach (var (name, at) in (ReadOnlySpan<(string, double)>)
                [("median frame", 0.5), ("95th percentile", 0.95), ("worst frame", 1)])
            {
                var frame = frames[(int)((frames.Count - 1) * at)];
                Row(name, $"{frame.Whole,5:0.0} ms   update {frame.Update:0.0}, physics {frame.Physics:0.0},"
                    + $" layout {frame.Layout:0.0}, drawing {frame.Drawing:0.0}"
                    + $" (shadows {frame.Shadows.Milliseconds:0.0}, world {frame.World.Milliseconds:0.0},"
                    + $" interface {frame.Interface.Milliseconds:0.0})");
            }
            void Spread(string name, Func<Frame, long> read) =>
                Row(name, $"median {frames.Select(read).Order().ElementAt(frames.Count / 2):N0}, most {frames.Max(read):N0}");
            Spread("triangles in view", frame => frame.World.Triangles);
            Spread("draws in view", frame => frame.World.Draws);
            Spread("triangles for shadows", frame => frame.Shadows.Triangles);
            Spread("triangles of the interface", frame => frame.Interface.Triangles);
            Spread("bytes allocated a frame", frame => frame.Bytes);
            Row("bytes a frame on average", $"{frames.Average(frame => frame.Bytes):N0}");
            Row("memory", $"{Process.GetCurrentProcess().WorkingSet64 / 1048576:N0} MB");
        }
        using (var visitor = new Visitor(new() { Window = true }).WaitForStation())
        {
            void Compare(string name, double empty, double full) =>
                Row(name, $"{full,5:0.0} ms   empty shop {empty:0.0}, {full / empty - 1:0%} more");
            var views = FullShop.Compare(visitor);
            Compare($"{FullShop.Products} products, {FullShop.Boxes} boxes",
                views.Average(view => view.Empty), views.Average(view => view.Full));
            foreach (var (view, empty, full) in views)
                Compare($"  {view}", empty, full);
        }
        using (var visitor = new Visitor(new() { Window = true }).WaitForStation())
        {
            foreach (var (name, median, worst) in SlotFrames.Measure(visitor))
                Row(name, $"{median,5:0.0} ms   worst {worst:0.0}");
        }
        using (var visitor = new Visitor(new() { Window = true }).WaitForStation())
        {
            foreach (var (name, value) in CasinoFrames.Measure(visitor))
                Row(name, value);
        }
        using (var visitor = new Visitor(new()).WaitForStation())
        {
            visitor.LetItGetBusy();
            var real = Stopwatch.StartNew();
            visitor.Wait(60);
            Row("game seconds in a real one", $"{60 / real.Elapsed.TotalSeconds:N0}");
        }
    }

    static List<Frame> Walk(Visitor visitor)
    {
        var (times, report) = (visitor.App.Times, visitor.App.Renderer!.Report);
        Game.Store.Set(CasinoIntroCoordinator.StateKey, 0); // or the casino would take him in
        List<Frame> frames = [];
        visitor.Stepped = () => frames.Add(new(times.Whole, times.Physics, times.Update, times.Layout, times.Drawing,
            report[Pass.Shadows], report[Pass.World], report[Pass.Interface], times.Bytes));
        foreach (var stop in walk)
            visitor.WalkTo(visitor.PlaceOf(stop), near: 1);
        visitor.Stepped = null;
        return frames;
    }
}
