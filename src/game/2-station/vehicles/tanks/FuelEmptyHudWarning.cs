using Tollaven.Engine;

namespace Tollaven;

/// <summary>Replaces the HUD's fuel display while the tanks are empty. A click or its key opens the fuel shop.</summary>
public sealed class FuelEmptyHudWarning : Button
{
    const float pulseDuration = 1.2f;
    static readonly Colour light = "#FFF6DE";
    static readonly Finish
        plaque = new(13, new(0, "#40130E66") { Down = 2 }, new(0, "#FFF6D3", "#BF792D"), new(1.5f, "#FFE5A0", "#FFD479"),
            new(3, "#FF4B35", "#96090E"), new(5, "#FFE9CEA6", "#FFE9CE1F") { MostHeight = 1, Radius = 0.5f }),
        glow = new(20, new Coat(0, "#FF271E") { Softness = 13 }),
        strip = new(9, new Coat(0, "#68080E"));

    readonly FuelBlock normal;
    readonly Launcher shopLauncher;
    readonly Panel halo;
    readonly Label amount;
    double since;

    public FuelEmptyHudWarning(FuelBlock normal, Launcher shopLauncher) : base(OpenFuelShop, "Out of fuel")
    {
        this.normal = normal;
        this.shopLauncher = shopLauncher;
        Anchor = normal.Anchor;
        Offset = normal.Offset;
        Size = normal.Size;
        Opacity = 0;
        halo = Add(new Panel(glow)).Put(0, 6, 180, 58);
        Add(new Panel(plaque)).Put(0, 6, 180, 58);
        Add(new Panel(strip)).Put(62, 39, 105, 19);
        Add(new IconView("Fuel")).Put(3, -1, 54, 68);
        amount = Add(new Label("", StationUITheme.Hud(25, light, Align.Centre))).Put(63, 10, 105, 28);
        Add(new Label("OUT OF FUEL", StationUITheme.Hud(15, light, Align.Centre))).Put(63, 39, 103, 19);
        Add(new Badge { Anchor = Anchor.TopLeft, Pivot = default, Size = new(24), Offset = new(38, -3) });
        Add(new ButtonKey(this, "buy fuel", below: true));
        Add(new EachFrame(Show));
    }

    static void OpenFuelShop() => The.Orders.orderComputerUI.OpenFuelProductsUI();

    void Show()
    {
        var fuel = The.Fuel;
        var empty = fuel is { IsHaveFuel: false, fuelCapacity: > 0 } && !fuel.truck.IsUnloading;
        if (empty == (Opacity == 0))
        {
            since = Clock.Now;
            (Opacity, normal.Opacity) = empty ? (1, 0) : (0, 1);
        }
        Disabled = !empty || shopLauncher is not { IsVisible: true, CanBeUsed: true };
        if (!empty)
            return;
        amount.Show($"{fuel.currentFuel}/{fuel.fuelCapacity}");
        var swelling = 0.5f - 0.5f * MathF.Cos(MathF.Tau * (float)(Clock.Now - since) / pulseDuration);
        Zoom = 1 + 0.12f * swelling;
        halo.Opacity = 0.55f + 0.45f * swelling;
    }
}
