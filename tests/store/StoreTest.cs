using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Base class for tests that buy things.</summary>
public abstract class StoreTest(params string[] settings) : StationTest(Start.Open, settings)
{
    protected static Bundle Balances => new((int)The.Cash.currencyAmount, (int)The.Energy.currencyAmount, (int)The.Chips.currencyAmount);
    protected static OrderComputerUI Computer => The.Orders.orderComputerUI;

    protected void Click(params string[] buttons)
    {
        foreach (var button in buttons)
        {
            Player.ClickOn(button);
            Player.Wait(0.6);
        }
    }

    protected void Tap(params string[] keys)
    {
        foreach (var key in keys)
        {
            Player.Tap(key);
            Player.Wait(0.6);
        }
    }

    protected void Buy(string productId)
    {
        Purchases.Buy(productId);
        Player.Wait(0.3);
        Click("TAKE IT");
    }
}
