using System.Diagnostics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// How fast the grown station is on this machine, beside what it should be. It takes two processes: the first grows the station and
/// saves it, so that the second starts as a player's game does and has nothing else in its memory.
/// </summary>
public sealed class Measure(TextWriter told)
{
    const double MostMedian = 33, Most95th = 45, MostWorst = 100; // milliseconds
    const int MostMegabytes = 600, MostSecondsToReady = 4, LeastGameSeconds = 60;
    const int MostDraws = 450, Longest = 5, LowFrames = 30;
    const string RowMark = "## ";

    readonly record struct Frame(string Row, string Step, double Whole, double Drawing, long Bytes, int Draws);

    readonly List<Frame> frames = [];
    string row = "", step = "";

    /// <summary>In the long frames of Low and in the short ones of scripts. It leaves the station busy and with full shelves.</summary>
    public void WithoutWindow(string folder)
    {
        const int Seconds = 100;
        foreach (var rate in (int[])[60, LowFrames])
        {
            using var visitor = new Visitor(new() { Start = Start.Grown, Data = folder, Frames = rate }).WaitForStation();
            // A day to fill up, and for the runtime to optimise what runs often.
            visitor.Wait(Seconds);
            BeginAgain();
            var real = Stopwatch.StartNew();
            visitor.Wait(Seconds);
            var speed = Seconds / real.Elapsed.TotalSeconds;
            Figure($"no window, {rate} frames", $"{speed:0} game seconds in a real one", $"at least {LeastGameSeconds}",
                speed >= LeastGameSeconds);
            BeginAgain();
            visitor.Quit();
        }

        static void BeginAgain()
        {
            ProgressionArea.SetHour(8);
            MarketArea.FillShelves();
            The.Fuel.AddFuel(The.Fuel.fuelCapacity - The.Fuel.currentFuel);
        }
    }

    /// <summary>Opens that station and plays a script in it, where ## names the rows. False if a step failed.</summary>
    public bool InWindow(string folder, string scriptFile)
    {
        HeadStart.Begin();
        using var process = Process.GetCurrentProcess();
        var visitor = new Visitor(new() { Window = true, Hidden = true, Data = folder, AsShipped = true, Frames = LowFrames });
        using var script = new Script(told, visitor);
        var app = visitor.App;
        app.Run(until: () => StationOpening.HasBooted && !StationOpening.PreparingStation);
        var ready = (DateTime.Now - process.StartTime).TotalSeconds;
        visitor.WaitForStation();
        Figure("start to ready", $"{ready:0.0} s", $"within {MostSecondsToReady}", ready <= MostSecondsToReady);

        var renderer = app.Renderer!;
        renderer.Measures = true;
        visitor.Stepped = () => frames.Add(new(row, step, app.Times.Whole, app.Times.Drawing, app.Times.Bytes, renderer.Report.Draws));
        var isPlayed = script.Play(Following(File.ReadLines(scriptFile)));

        process.Refresh();
        var megabytes = process.PeakWorkingSet64 >> 20;
        Figure("memory at its most", $"{megabytes} MB", $"under {MostMegabytes}", megabytes < MostMegabytes);
        told.WriteLine($"\n{app.Machine.Chip}, {app.Machine.Processors} processors, {app.Size.X}×{app.Size.Y}, {app.Look.Quality.Name}");
        PrintFrames();
        return isPlayed;
    }

    IEnumerable<string> Following(IEnumerable<string> lines)
    {
        foreach (var line in lines)
        {
            if (line.StartsWith(RowMark, StringComparison.Ordinal))
                row = line[RowMark.Length..];
            yield return step = line;
        }
    }

    void PrintFrames()
    {
        void Line(string name, params object[] cells) => told.WriteLine($"{name,-22}{string.Concat(cells.Select(cell => $"{cell,10}"))}");
        static string Under(double value, double goal) => $"{value:0.0}{(value < goal ? ' ' : '!')}";

        Line("", "median ", "95th ", "worst ", "garbage ", "draws ", "frames");
        Line("goal (! misses it)", $"{MostMedian} ms ", $"{Most95th} ms ", $"{MostWorst} ms ", "0 B ", $"{MostDraws} ");
        foreach (var place in frames.GroupBy(frame => frame.Row))
        {
            double At(double share, Func<Frame, double> read) => place.Select(read).Order().ElementAt((int)((place.Count() - 1) * share));
            var garbage = At(0.5, frame => frame.Bytes);
            Line(place.Key, Under(At(0.5, frame => frame.Whole), MostMedian), Under(At(0.95, frame => frame.Whole), Most95th),
                Under(At(1, frame => frame.Whole), MostWorst), $"{garbage}{(garbage == 0 ? ' ' : '!')}",
                $"{At(1, frame => frame.Draws)} ", place.Count());
        }
        told.WriteLine("Garbage is that of the median frame, draws are the most in one.\n\nThe longest frames:");
        foreach (var frame in frames.OrderByDescending(frame => frame.Whole).Take(Longest))
            told.WriteLine($"{frame.Whole,5:0} ms, {frame.Drawing:0} of them drawing: {frame.Row}, at \"{frame.Step}\"");
    }

    void Figure(string name, string value, string goal, bool isMet) =>
        told.WriteLine($"{name,-22}{value,-34}goal: {goal}{(isMet ? "" : ", missed")}");
}
