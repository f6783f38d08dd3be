using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tablet in the player's hands. It comes up from below and tilts towards the player.</summary>
public sealed class TabletShopPresentation : Canvas
{
    const double openDuration = 0.5, closeDuration = 0.45;
    const float Travel = 1.15f; // heights of the window
    const float Tilt = 12, Nod = 0.65f;
    const float Bezel = 38;

    static readonly Colour backgroundDim = "#04090E1F";
    static readonly Vector2 bodySize = TabletShopUI.DesignSize + new Vector2(2 * Bezel);
    static readonly Vector2 closeButtonOverhang = new(36, 16), coverage = new(0.96f, 0.98f);

    static readonly Finish
        // The wide shadow darkens the world around the tablet.
        body = new(TabletShopUI.CornerRadius + Bezel,
            new(0, "#04090EE0") { Softness = 420 }, new(0, "#04090E80") { Down = 14, Softness = 30 },
            new(0, "#DCE7F0", "#55697B"), new(3, "#8EA3B6", "#2F4253"), new(8, "#22364A", "#101B27"), new(Bezel - 3, "#070D14")),
        sideKey = new(5, new Coat(0, "#C3D2DF", "#62778A")),
        lens = new(9, new(0, "#05090E"), new(3, "#33598C", "#0D1A2E"));

    readonly Element device;
    readonly Canvas dim;
    readonly LateKeys lateKeys;
    float progress;
    Tween? motion;

    public TabletShopPresentation(OrderCartManager cart, TabletEntry[] entries) : base("Tablet")
    {
        Active = false;
        Level = CanvasLevels.Tablet;
        Hit = Hit.Shield;
        Whole = true;
        Reference = (bodySize + closeButtonOverhang) / coverage;
        dim = Add(new Canvas("Dim") { Content = { new Panel(new(0, new Coat(0, backgroundDim))) } });

        device = Add(new Element("Device") { Anchor = Anchor.Centre, Size = bodySize, Offset = new(0, closeButtonOverhang.Y / 2) });
        device.Add(new Panel(sideKey)).Put(-7, 170, 14, 96);
        device.Add(new Panel(sideKey)).Put(-7, 282, 14, 96);
        device.Add(new Panel(body));
        device.Add(new Panel(lens) { Anchor = Anchor.Top, Offset = new(0, 13), Size = new(18) });
        Screen = device.Add(new TabletShopUI(cart, entries) { Anchor = Anchor.Centre, Size = TabletShopUI.DesignSize });
        CloseButton = device.Add(new CloseButton(null) { Anchor = Anchor.TopRight, Offset = closeButtonOverhang * new Vector2(1, -1) });
        Add(new EachFrame(() => dim.Level = Level - 1));
        Add(new KeyWalk(this));
        Add(new TabletWorldOccluder(this));
        lateKeys = Add(new LateKeys { On = false });
    }

    public TabletShopUI Screen { get; }
    public CloseButton CloseButton { get; }
    /// <summary>True while the tablet moves. It takes no clicks then.</summary>
    bool IsTransitioning => device.Hit == Hit.BranchThrough;
    public bool IsClosing => lateKeys.IsLive;

    /// <summary>
    /// Draws the tablet once below the window, so that its letters and pictures are ready when the player first opens it.
    /// </summary>
    public IEnumerator<Wait> Prewarm()
    {
        (Active, device.Hit) = (true, Hit.BranchThrough);
        ApplyPose(0);
        yield return Wait.Drawn;
        Active = false;
    }

    /// <summary>Brings the tablet up, even if it is on its way down.</summary>
    public void Show()
    {
        (Active, lateKeys.On) = (true, false);
        Animate(1, openDuration, Ease.CubicOut);
    }

    public void Hide(Action onClosed)
    {
        if (!Active || IsClosing)
            return;
        lateKeys.On = true;
        Animate(0, closeDuration, Ease.QuadInOut).Then(() =>
        {
            Active = lateKeys.On = false;
            onClosed();
        });
    }

    public void FinishMotion() => motion?.Finish();

    Tween Animate(float to, double fullDuration, Ease ease)
    {
        var from = progress;
        device.Hit = Hit.BranchThrough;
        ApplyPose(from);
        return motion = this.Tween("motion", fullDuration * MathF.Abs(to - from), t => ApplyPose(Geometry.Lerp(from, to, t))).Ease(ease)
            .Then(() => device.Hit = Hit.Through);
    }

    void ApplyPose(float share)
    {
        progress = dim.Opacity = share;
        // On the last fifth of the way up, the tablet tips slightly too far, as if it had weight.
        var nod = IsClosing || share >= 1 ? 0 : Nod * MathF.Sin(MathF.PI * MathF.Max(0, (share - 0.8f) / 0.2f));
        (Lowered, Lean) = ((1 - share) * Travel, (1 - share) * Tilt - nod);
    }

    /// <summary>Saves the renderer from drawing the part of the world that the screen covers.</summary>
    sealed class TabletWorldOccluder(TabletShopPresentation tablet) : Component
    {
        protected override void AfterLayout() => App.Look.Covered = tablet.IsTransitioning ? null : tablet.Screen.OnScreen;
        protected override void Disabled() => App.Look.Covered = null;
    }
}
