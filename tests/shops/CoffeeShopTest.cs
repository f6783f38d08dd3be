using System.Numerics;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Base class of tests in which the player owns the coffee shop and stands inside.</summary>
public abstract class CoffeeShopTest : StationTest
{
    protected static ShopRenovation Shop => ShopRenovation.Find(CoffeeShopArea.Id)!;
    protected static Vector3 Aisle => Shop.Node.ToWorld(new(-0.6f, 0.28f, -7.5f));

    protected void Own(string stars, float cash = 0)
    {
        StationExpansions.Grant(CoffeeShopArea.Id);
        Shop.Renovate(stars);
        SetCash(cash);
        The.Player.playerScript.PlaceAt(Aisle, 180);
        Player.Wait(0.5);
    }

    protected void AssertReadsInEveryLanguage()
    {
        foreach (var code in Loc.Codes.Reverse())
        {
            Loc.Select(code);
            Shop.Changed.Raise();
            Assert.Empty(Player.Misprints());
        }
    }
}
