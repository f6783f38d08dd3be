using Tollaven.Engine;

namespace Tollaven;

/// <summary>The layout of the HUD. Offsets are from the nearest corner, in a window of 1661 × 808.</summary>
static class StationHud
{
    public static void Build(Station station)
    {
        var hud = station.Scene.Add(new Canvas("HUD") { Reference = StationUITheme.HudSize, Whole = true });
        var ui = station.Parts.uiComponents = hud.Add(new UIComponents());
        hud.Add(new Crosshair());
        hud.Add(new HoldHint());
        hud.Add(new FreeMouseHint());

        ui.day = hud.Add(new DayBlock { Anchor = Anchor.TopLeft, Offset = new(40, 14) });
        ui.fuel = hud.Add(new FuelBlock { Anchor = Anchor.TopLeft, Offset = new(230, 15) });
        ui.level = hud.Add(new Canvas("Experience")).Add(new LevelBlock { Anchor = Anchor.TopLeft, Offset = new(425, 14) });
        ui.taskPlace = hud.Add(new Element("Task") { Anchor = Anchor.TopLeft, Offset = new(43, 108), Size = new(380, 68) });
        ui.topPlace = hud.Add(new Element("Top") { Anchor = Anchor.Top, Offset = new(0, 18), Size = new(236, 78) });

        // The wallets have their own canvas, so that they can be shown above a window that pays out money.
        var wallets = hud.Add(new Canvas("Wallets"));
        var rail = wallets.Add(new Row("Rail")
        { Anchor = Anchor.TopRight, Offset = new(-106, 20), Height = 48, Padding = new(0, 0, 8, 0) });
        rail.Add(new Panel(HudSurfaces.PalePill) { Floats = true });
        ui.cash = rail.Add(new Wallet("cash", "Cash", "more cash"));
        ui.energy = rail.Add(new Wallet("energy", "Energy", "more energy"));
        ui.chips = rail.Add(new Wallet("chips", "Chips", "more chips") { Active = false });
        rail.Add(new CurrencyHudTypography(ui.cash, ui.energy, ui.chips));
        ui.settings = hud.Add(new HudButton("Settings", "Gear", "settings") { Anchor = Anchor.TopRight, Offset = new(-34, 16) });

        var settings = station.Scene.Add(new Settings());
        ui.settings.Opens(settings.Open);
        hud.Add(new SettingsKey(settings));

        // The shop's button stays at the bottom. The others appear above it.
        var launchers = hud.Add(new Column("Launchers")
        {
            Anchor = Anchor.TopRight,
            Offset = new(-26, 111),
            Size = new(84, 393),
            Gap = 15,
            Along = 1,
        });
        ui.vip = launchers.Add(new Launcher("VIP", "Star", "vip", HudSurfaces.VipLauncher, "#FFE596"));
        ui.offer = launchers.Add(new Launcher("OFFER", "Gift", "offer", HudSurfaces.CreamLauncher, "#221F1E"));
        ui.harbour = launchers.Add(new Launcher("HARBOUR", "Basket", "harbour", HudSurfaces.HarbourLauncher, Colour.White));
        ui.shop = launchers.Add(new Launcher("SHOP", "Basket", "shop", HudSurfaces.CreamLauncher, "#221F1E"));

        ui.interact = hud.Add(new InteractDisc { Anchor = Anchor.BottomRight, Offset = new(-75, -46) });
        ui.clickableUIList = hud.Add(new ClickableUIList(ui.taskPlace, ui.topPlace, ui.settings, launchers, ui.interact));

        ShowBalances(station, ui);
        station.Game.notificationManager = station.Scene.Add(new NotificationManager());
    }

    static void ShowBalances(Station station, UIComponents ui)
    {
        Show(station.Game.moneyManager, ui.cash, StationCurrencyFormatter.Full);
        Show(station.Game.energyManager, ui.energy, gainFormat: null);
        ui.Add(new CasinoChipBalanceHUD(ui.chips, ui.chips.Amount, ui.chips.Icon));
    }

    static void Show(CurrencyBaseManager balance, Wallet wallet, Func<double, string>? gainFormat)
    {
        var flow = wallet.Add(new CurrencyFlowPresentation(wallet.Amount, wallet.Icon, () => balance.currencyAmount,
            amount => StationCurrencyFormatter.Compact(amount, ""))
        { GainFormat = gainFormat });
        balance.Changed.Add(change =>
        {
            if (change.IsShown)
                flow.Present(change.Before, change.After, change.ScreenOrigin, change.UIOrigin);
            else
                flow.Sync();
        });
    }
}
