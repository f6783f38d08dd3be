using System.Diagnostics;
using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

/// <summary>A virtual screen with a window manager. Its mouse and keyboard are controlled from outside the game.</summary>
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
    /// <summary>Where a game on this desktop saves.</summary>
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

    /// <summary>Runs commands of xdotool. A search fails if any window closes at that moment, so it is repeated.</summary>
    public void Do(string steps) => Assert.True(Within(10, () =>
    {
        var hand = Start("xdotool", steps);
        hand.WaitForExit();
        return hand.ExitCode == 0;
    }));

    /// <summary>Presses and releases the button in the same instant.</summary>
    public void Click(Vector2 place, int times = 1) =>
        Do($"mousemove {place.X:0} {place.Y:0} sleep 0.3 click --repeat {times} --delay 300 1");

    /// <summary>
    /// Presses the key until the screen shows the picture, because a game that is still loading ignores keys. Then waits until nothing
    /// moves any more.
    /// </summary>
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

    /// <summary>Closes the game's window. Fails with the game's error output if the game doesn't end normally.</summary>
    public void Close(Process game)
    {
        Do($"search --all --pid {game.Id} --name Tollaven windowactivate --sync key alt+F4");
        Assert.True(game.WaitForExit(60_000));
        Assert.True(game.ExitCode == 0, $"The game ended with code {game.ExitCode}. {game.StandardError.ReadToEnd()}");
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

    /// <summary>A screenshot of the whole desktop.</summary>
    public Picture Screen()
    {
        // The screen's memory is a file: a header, then blue, green, red and an unused byte for each pixel.
        var pixels = File.ReadAllBytes(Path.Combine(Home, "Xvfb_screen0"))[^(Width * Height * 4)..];
        for (var i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 2]) = (pixels[i + 2], pixels[i]);
        return new(Width, Height, pixels);
    }

    /// <summary>True if the middle of the screen looks like the middle of this picture.</summary>
    public bool Shows(Picture picture)
    {
        var screen = Screen();
        var spots = Enumerable.Range(0, 400).Select(i => 4 * ((Height / 8 + i / 20 * 27) * Width + Width / 4 + i % 20 * 32));
        return spots.Count(at => Math.Abs(screen.Pixels[at] - picture.Pixels[at])
            + Math.Abs(screen.Pixels[at + 2] - picture.Pixels[at + 2]) < 12) > 380;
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
