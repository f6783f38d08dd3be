using System.Diagnostics;

namespace Tollaven.Play;

/// <summary>Numbers of a fixed walk through the station, always the same one. It judges nothing.</summary>
public static class Measure
{
    static readonly string[] walk =
        ["market-entrance", "register-stand", "market-entrance", "pump-1-stand", "fuel-counter-1-stand", "delivery-bay", "quay", "casino-ring", "player-start"];

    public static void Print(TextWriter told)
    {
        var start = Process.GetCurrentProcess().StartTime;
        double Since() => (DateTime.Now - start).TotalSeconds;
        void Row(string name, string value) => told.WriteLine($"{name,-34}{value}");

        using (var visitor = new Visitor(new() { Window = true }))
        {
            visitor.App.ShowsFrames = true;
            visitor.Until(() => BootGame.CoverShown, 20);
            Row("start to cover", $"{Since():0.00} s");
            visitor.WaitForStation();
            Row("start to ready", $"{Since():0.00} s");

            var frames = new List<(double Whole, double Physics, double Update, double Layout, double Drawing)>();
            var (most, draws, bytes) = (0, 0, 0L);
            visitor.Stepped = () =>
            {
                var times = visitor.App.Times;
                frames.Add((times.Whole, times.Physics, times.Update, times.Layout, times.Drawing));
                most = Math.Max(most, visitor.App.Renderer!.Report.Triangles);
                draws = Math.Max(draws, visitor.App.Renderer.Report.Draws);
            };
            Walk(visitor);
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 120; i++)
                visitor.App.Step(1 / 60.0);
            bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / 120;

            frames.Sort();
            foreach (var (name, at) in (ReadOnlySpan<(string, double)>)[("median frame", 0.5), ("95th percentile", 0.95), ("worst frame", 1)])
            {
                var frame = frames[(int)((frames.Count - 1) * at)];
                Row(name, $"{frame.Whole:0.0} ms   physics {frame.Physics:0.0}, update {frame.Update:0.0}, layout {frame.Layout:0.0}, drawing {frame.Drawing:0.0}");
            }
            Row("most triangles in view", $"{most:N0}");
            Row("most draws in view", $"{draws:N0}");
            Row("allocated in a quiet frame", $"{bytes:N0} bytes");
            Row("memory", $"{Process.GetCurrentProcess().WorkingSet64 / 1048576:N0} MB");
        }
        using (var visitor = new Visitor(new()).WaitForStation())
        {
            var (real, game) = (Stopwatch.StartNew(), visitor.App.Game.Now);
            while (real.Elapsed.TotalSeconds < 3)
                visitor.Step();
            Row("game seconds in a real one", $"{(visitor.App.Game.Now - game) / real.Elapsed.TotalSeconds:N0}");
        }
    }

    static void Walk(Visitor visitor)
    {
        foreach (var stop in walk)
            visitor.WalkTo(visitor.PlaceOf(stop), near: 1);
    }
}
