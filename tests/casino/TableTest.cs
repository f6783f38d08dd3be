using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Base class of the tests that sit at one of the casino's tables with 10,000 chips.</summary>
public abstract class TableTest<T> : StationTest where T : TableGame
{
    readonly double startingCash;

    protected TableTest()
    {
        startingCash = The.Cash.currencyAmount;
        SetChips(10_000);
        SitDown();
    }

    protected static T Table => (T)TableGame.Played!;
    protected static double Chips => The.Chips.currencyAmount;
    /// <summary>The chips, and the cash won since the test began.</summary>
    protected (double, double) Wallets => (Chips, The.Cash.currencyAmount - startingCash);

    void SitDown()
    {
        Player.Travel(exit: false);
        var table = Place.Current!.Scene.InChildren<T>().Single().Node;
        The.Player.playerScript.PlaceAt(table.ToWorld(new(0, 0, 1.6f)), table.WorldRotation.Yaw() + 180);
        Player.Aim(table.FindDeep("Dealer")!.ToWorld(new(0, 1.5f, 0))); // at the dealer's face
        Player.Use();
        Await(() => TableGame.Played is { CanBet: true });
        Player.Step();
    }

    protected void Await(Func<bool> condition) =>
        Assert.True(Player.Until(condition, 30), string.Join(" | ", Player.Texts()));

    protected void AwaitText(string text) => Await(() => Player.Texts().Contains(text));

    protected void AwaitNextRound()
    {
        Await(() => Table.CanBet);
        Player.Step();
    }

    /// <summary>Cuts the power twice, because a debt must only be paid once.</summary>
    protected void KillAndExpect(float chips, float cash)
    {
        for (var i = 0; i < 2; i++)
        {
            Assert.Empty(Player.App.Log.Errors);
            var hadCash = Wallets.Item2;
            Player.LosePower().Step();
            Assert.Equal((chips, cash), Wallets);
            Player.Wait(0.2);
            Assert.Equal(cash > hadCash, The.Toasts.Shown.Contains("unfinished casino round"));
        }
    }
}
