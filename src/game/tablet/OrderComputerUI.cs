using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tablet in the player's hands. It comes up from below, and the HUD makes way for it.</summary>
public sealed class OrderComputerUI : Canvas
{
    const int BelowWindows = 32700;
    const float Rim = 30;
    const float Coverage = 0.97f;
    const double OpenDuration = 0.28, CloseDuration = 0.18;
    const float Tilt = 4;

    static readonly Finish body = new(82, new(0, "#04090E80") { Down = 16, Softness = 34 }, new(0, "#0A1620") { Down = 7 },
        new(0, "#7C94A8", "#1B2C3A"), new(3, "#31485A", "#16242F"), new(9, "#0C161E"));

    readonly Panel shade;
    readonly Element device;
    readonly Element hud;
    float shown;

    public OrderComputerUI(Element hud, OrderCartManager cart) : base("Tablet")
    {
        this.hud = hud;
        var size = TabletShopUI.DesignSize + new Vector2(2 * Rim);
        (Active, Level, Whole, Reference, Hit) = (false, BelowWindows, true, size / Coverage, Hit.Shield);
        shade = Add(new Panel(new(0, new Coat(0, "#04090E8C"))));
        device = Add(new Element("Device") { Anchor = Anchor.Centre, Size = size });
        device.Add(new Panel(body));
        Screen = device.Add(new TabletShopUI(cart) { Anchor = Anchor.Centre, Size = TabletShopUI.DesignSize });
        device.Add(new CloseButton(CloseUI) { Anchor = Anchor.TopRight, Pivot = new(0.72f, 0.24f) });
        Add(new KeyWalk(this));
        Add(new ShopKey(this));
    }

    public TabletShopUI Screen { get; }

    static SimulationPlayer Player => SimulationSceneComponents.Instance!.playerComponents.playerScript;

    public void OpenUI()
    {
        if (!Active)
        {
            JourneyAnalytics.ScreenOpened("Tablet", "shop");
            GameplayTracking.PushView(this, "shop");
            AdMediationManager.Instance?.HideBanner();
            Player.state = SimulationPlayer.States.InOrderComputer;
            SimulationSceneComponents.Instance!.dayNightCycle.stopTimer = true;
            hud.Opacity = 0;
        }
        Active = true;
        OnboardingModalScope.Watch(this, "shop");
        Slide(1, OpenDuration, Ease.CubicOut);
    }

    public void CloseUI()
    {
        GameplayTracking.CloseView(this);
        Slide(0, CloseDuration, Ease.QuadIn).Then(() =>
        {
            Active = false;
            hud.Opacity = 1;
            Player.state = SimulationPlayer.States.None;
            SimulationSceneComponents.Instance!.dayNightCycle.stopTimer = false;
            AdMediationManager.Instance?.ShowBanner();
        });
    }

    Tween Slide(float to, double seconds, Ease ease)
    {
        var from = shown;
        return this.Tween("slide", seconds, t =>
        {
            shown = Geometry.Lerp(from, to, t);
            shade.Opacity = shown;
            device.Position = new(0, (1 - shown) * device.Height * 1.05f, 0);
            device.Angle = (1 - shown) * Tilt;
        }).Ease(ease);
    }

    /// <summary>What brought the tablet up puts it away.</summary>
    sealed class ShopKey(OrderComputerUI tablet) : Component
    {
        protected override void Update()
        {
            if (App.Input.WasPressed("shop") && OnboardingModalScope.Top?.Node == tablet)
                tablet.CloseUI();
        }
    }
}
