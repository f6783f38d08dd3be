/*
 * Shows a copy of the cash badge on a canvas of its own, at the level of flying coins. Create
 * builds it hidden, and Show reveals it and returns the icon as the coins' target. From then on
 * LateUpdate keeps it aligned with the HUD's wallet, while money changes refresh the amount and
 * time its hiding.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The cash wallet once more, exactly over the real one: for coins to fly to while a game covers the HUD.</summary>
public sealed class CasinoCashRewardHUD : Component
{
    const double Linger = 1.1; // after the last coin

    readonly Panel badge;
    readonly PictureView icon;
    readonly Label amount;
    Delay? hiding;

    CasinoCashRewardHUD(Canvas sheet)
    {
        badge = sheet.Add(new Panel(HudSurfaces.PalePill, "Money balance") { Size = new(160, 48), Active = false });
        icon = badge.Add(new PictureView(MoneySprite)).Put(8, 5, 38, 38);
        var style = StationUITheme.Hud(18, StationUITheme.HudInk) with { LeastSize = 12 };
        amount = badge.Add(new Label("", style) { Margin = new(48, 0, 8, 0) });
    }

    public static Picture MoneySprite => StationUITheme.Icon("Cash");

    public static CasinoCashRewardHUD Create(Element owner)
    {
        var sheet = new Canvas("Cash reward HUD") { Level = CanvasLevels.FlyingCoins, Hit = Hit.BranchThrough, Verbatim = true };
        var hud = sheet.Add(new CasinoCashRewardHUD(sheet));
        owner.Add(sheet);
        return hud;
    }

    /// <summary>It stays until the cash has come. Tells where the coins fly to.</summary>
    public Element Show()
    {
        // A hide still pending from the last payout would otherwise take the badge away in the
        // middle of this one.
        hiding?.Cancel();
        (badge.Active, amount.Text) = (true, The.Cash.PrettyMoney);
        // Places the badge at once, so that the returned icon is already in position when the
        // caller aims at it.
        LateUpdate();
        return icon;
    }

    protected override void Enabled() => SimulationMoneyManager.moneyChanged.Add(OnMoneyChanged);

    protected override void Disabled()
    {
        SimulationMoneyManager.moneyChanged.Remove(OnMoneyChanged);
        badge.Active = false;
    }

    void OnMoneyChanged()
    {
        if (!badge.Active)
            return;
        amount.Text = The.Cash.PrettyMoney;
        // Each change starts the wait again, so the badge goes 1.1 seconds after the last one.
        hiding?.Cancel();
        hiding = After(Linger, () => badge.Active = false);
    }

    protected override void LateUpdate()
    {
        if (!badge.Active || ((Element)Node).Canvas is not { } sheet || The.Hud.cash is not { Bounds.Height: > 0 } source)
            return;
        badge.PutAt(source.OnScreen.Centre);
        badge.Size = source.Bounds.Size;
        // Pixels become this canvas's units, then a scale: 96 pixels at 2 per unit are 48 units,
        // and over a source height of 48 that gives 1.
        badge.Zoom = source.OnScreen.Height / sheet.PixelsPerUnit / source.Bounds.Height;
    }
}
