using System.Diagnostics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// Measures how fast the grown station runs on this machine, and prints our goals next to the results. This takes two processes: the
/// first grows the station and saves it. So the second starts like a player's game and has nothing else in its memory.
/// </summary>
public sealed class Measure(TextWriter output)
{
    const double MostMedian = 33, Most95th = 45, MostWorst = 100; // milliseconds
    const int MostMegabytes = 600, MostSecondsToReady = 4, LeastGameSeconds = 60;
    const int MostDraws = 450, Longest = 5, LowFrames = 30;
    const string RowMark = "## ";

    readonly record struct Frame(string Row, string Step, double Whole, double Drawing, long Bytes, int Draws);

    readonly List<Frame> frames = [];
    string row = "", step = "";

    /// <summary>
    /// Measures the game without drawing, with 60 frames per second and with the 30 of low graphics. Leaves a busy station with full
    /// shelves in the folder.
    /// </summary>
    public void WithoutWindow(string folder)
    {
        const int Seconds = 100;
        foreach (var rate in (int[])[60, LowFrames])
        {
            using var visitor = new Visitor(new() { Start = Start.Grown, Data = folder, Frames = rate }).WaitForStation();
            // Time for the station to get busy, and for the runtime to optimise what runs often.
            visitor.Wait(Seconds);
            ResetDay();
            var real = Stopwatch.StartNew();
            visitor.Wait(Seconds);
            var speed = Seconds / real.Elapsed.TotalSeconds;
            Figure($"no window, {rate} frames", $"{speed:0} game seconds per second", $"at least {LeastGameSeconds}",
                speed >= LeastGameSeconds);
            ResetDay();
            visitor.Quit();
        }

        static void ResetDay()
        {
            ProgressionArea.SetHour(8);
            MarketArea.FillShelves();
            The.Fuel.AddFuel(The.Fuel.fuelCapacity - The.Fuel.currentFuel);
        }
    }

    /// <summary>
    /// Opens the station that <see cref="WithoutWindow"/> saved and measures every frame while a script plays there. Lines with ## name
    /// the rows of the results. False if a step failed.
    /// </summary>
    public bool InWindow(string folder, string scriptFile)
    {
        HeadStart.Begin();
        using var process = Process.GetCurrentProcess();
        var visitor = new Visitor(new() { Window = true, Hidden = true, Data = folder, AsShipped = true, Frames = LowFrames });
        using var script = new Script(output, visitor);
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
        Figure("peak memory", $"{megabytes} MB", $"under {MostMegabytes}", megabytes < MostMegabytes);
        output.WriteLine($"\n{app.Machine.Chip}, {app.Machine.Processors} processors, {app.Size.X}×{app.Size.Y}, {app.Look.Quality.Name}");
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
        void Line(string name, params object[] cells) => output.WriteLine($"{name,-22}{string.Concat(cells.Select(cell => $"{cell,10}"))}");
        static string Under(double value, double goal) => $"{value:0.0}{(value < goal ? ' ' : '!')}";

        Line("", "median ", "95th ", "worst ", "garbage ", "draws ", "frames");
        Line("goal (! = missed)", $"{MostMedian} ms ", $"{Most95th} ms ", $"{MostWorst} ms ", "0 B ", $"{MostDraws} ");
        foreach (var place in frames.GroupBy(frame => frame.Row))
        {
            double At(double share, Func<Frame, double> read) => place.Select(read).Order().ElementAt((int)((place.Count() - 1) * share));
            var garbage = At(0.5, frame => frame.Bytes);
            Line(place.Key, Under(At(0.5, frame => frame.Whole), MostMedian), Under(At(0.95, frame => frame.Whole), Most95th),
                Under(At(1, frame => frame.Whole), MostWorst), $"{garbage}{(garbage == 0 ? ' ' : '!')}",
                $"{At(1, frame => frame.Draws)} ", place.Count());
        }
        output.WriteLine("Garbage is the median per frame, and draws the maximum.\n\nThe longest frames:");
        foreach (var frame in frames.OrderByDescending(frame => frame.Whole).Take(Longest))
            output.WriteLine($"{frame.Whole,5:0} ms, {frame.Drawing:0} of them drawing: {frame.Row}, at \"{frame.Step}\"");
    }

    void Figure(string name, string value, string goal, bool isMet) =>
        output.WriteLine($"{name,-22}{value,-34}goal: {goal}{(isMet ? "" : ", missed")}");
}
