using System.Diagnostics;
using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

/// <summary>A screen of its own with a window manager on it, and a hand that works its mouse and keys from outside.</summary>
sealed class Desktop : IDisposable
{
    public const int Width = 1280, Height = 720;

    readonly List<Process> running = [];
    readonly string display = "";

    public Desktop()
    {
        display = ":" + Start("Xvfb", $"-displayfd 1 -screen 0 {Width}x{Height}x24 -fbdir {Home}").StandardOutput.ReadLine();
        Start("openbox", "--startup \"echo ready\"").StandardOutput.ReadLine();
    }

    public string Home { get; } = Directory.CreateTempSubdirectory("tollaven-desktop-").FullName;
    /// <summary>Where a game that is started here keeps its saves.</summary>
    public string Data => Path.Combine(Home, "Tollaven");

    public Process Start(string program, string arguments)
    {
        var process = Process.Start(new ProcessStartInfo(program, arguments)
        {
            WorkingDirectory = Home,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["DISPLAY"] = display, ["XDG_DATA_HOME"] = Home, ["WAYLAND_DISPLAY"] = null, ["LANG"] = "en_US" },
        })!;
        running.Add(process);
        return process;
    }

    /// <summary>What xdotool understands.</summary>
    public void Do(string steps)
    {
        var hand = Start("xdotool", steps);
        hand.WaitForExit();
        Assert.Equal(0, hand.ExitCode);
    }

    /// <summary>Down and up in the same instant.</summary>
    public void Click(Vector2 place, int times = 1) =>
        Do($"mousemove {place.X:0} {place.Y:0} sleep 0.3 click --repeat {times} --delay 300 1");

    /// <summary>Again and again, since the cover of a starting game takes no keys; then the picture is given time to lie still.</summary>
    public bool PressUntilItShows(string key, Picture picture)
    {
        var shows = Within(120, () =>
        {
            Do($"key {key}");
            return Within(6, () => Shows(picture));
        });
        Thread.Sleep(1500);
        return shows;
    }

    /// <summary>Closes the game's window, and answers with its exit code.</summary>
    public int Close(Process game)
    {
        Do($"search --all --pid {game.Id} --name Tollaven windowactivate --sync key alt+F4");
        Assert.True(game.WaitForExit(60_000));
        return game.ExitCode;
    }

    public static bool Within(double seconds, Func<bool> happened)
    {
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds; Thread.Sleep(100))
        {
            if (happened())
                return true;
        }
        return false;
    }

    /// <summary>The middle of the screen looks like that of this picture.</summary>
    public bool Shows(Picture picture)
    {
        // The screen's memory is a file: a head, then blue, green, red and a spare byte for each pixel.
        var screen = File.ReadAllBytes(Path.Combine(Home, "Xvfb_screen0"))[^(Width * Height * 4)..];
        var spots = Enumerable.Range(0, 400).Select(i => 4 * ((Height / 8 + i / 20 * 27) * Width + Width / 4 + i % 20 * 32));
        return spots.Count(at => Math.Abs(screen[at + 2] - picture.Pixels[at]) + Math.Abs(screen[at] - picture.Pixels[at + 2]) < 12) > 380;
    }

    public void Dispose()
    {
        foreach (var process in Enumerable.Reverse(running))
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(Home, recursive: true);
    }
}
