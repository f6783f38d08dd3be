using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Starts the real program. Sees and controls it only from outside, as a player does.</summary>
public sealed class RealWindowTests
{
    static readonly string Game = Path.Combine(AppContext.BaseDirectory, "Tollaven.dll");

    [Fact]
    public void TheProgramStartsTakesInputRefusesASecondCopyAndCloses()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "It needs a virtual screen.");
        using var desktop = new Desktop();
        var (tablet, addChips, buy, price) = PrepareGame(desktop.Data);
        float Cash() => new Store(desktop.Data).Get("Money", 0f);

        // A crash must not leave a lock that keeps the game from starting again.
        var crashed = desktop.Start("dotnet", Game);
        desktop.Do("search --sync --onlyvisible --name Tollaven");
        crashed.Kill();
        crashed.WaitForExit();

        var game = desktop.Start("dotnet", Game);
        Assert.True(desktop.PressUntilItShows("Tab", tablet));
        desktop.Click(addChips, times: 5);
        desktop.Click(buy);
        Assert.True(Desktop.Within(30, () => Cash() != 500));
        Assert.Equal(500 - 5 * price, Cash(), 0.001);

        var second = desktop.Start("dotnet", Game);
        Assert.Equal("Tollaven is already running.", second.StandardError.ReadLine());
        second.Kill();
        second.WaitForExit();

        // Without full screen, the mouse can be outside the window when the game captures it. It must still turn the view.
        desktop.Do("key F11 sleep 2 mousemove 640 5 key Tab sleep 3");
        var ahead = desktop.Screen();
        desktop.Do("mousemove_relative 400 0 sleep 1");
        Assert.False(desktop.Shows(ahead));

        desktop.Close(game);
        Assert.Equal(500 - 5 * price, Cash(), 0.001);
        Assert.False(File.Exists(Path.Combine(desktop.Data, "errors.log")));
    }

    [Fact]
    public void KeysAreNamedAsOnAFrenchKeyboard()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "It needs a virtual screen.");
        using var desktop = new Desktop();
        desktop.Start("setxkbmap", "fr").WaitForExit();
        var script = Path.Combine(desktop.Home, "script.txt");
        File.WriteAllText(script, """
            option size 640x360
            option start first
            follow until text "WALK AROUND" 60
            wait 1
            print texts
            """);
        var seen = desktop.Start("dotnet", $"{Path.Combine(AppContext.BaseDirectory, "play.dll")} {script}").StandardOutput.ReadToEnd();
        Assert.Contains("| Z | Q | S | D |", seen);
    }

    /// <summary>Prepares a saved game with some cash and full screen, and finds out where the buttons are.</summary>
    internal static (Picture Tablet, Vector2 AddChips, Vector2 Buy, float Price) PrepareGame(string data)
    {
        using var visitor = new Visitor(new() { Window = true, Hidden = true, Data = data, Size = new(Desktop.Width, Desktop.Height) });
        visitor.WaitForStation();
        The.Cash.IncreaseCurrencyAndSave(500 - The.Cash.currencyAmount, showUI: false);
        visitor.Tap("Tab");
        visitor.Wait(1);
        var (tablet, addChips) = (visitor.Picture(), visitor.ButtonAt("Buy Chips"));
        visitor.Click(addChips);
        visitor.Wait(0.5);
        var buy = visitor.ButtonAt("BUY");
        visitor.App.Store.Set("fullScreen", true);
        visitor.App.Store.Save();
        return (tablet, addChips, buy, Catalogue.Find("Chips")!.BoxPrice);
    }
}
