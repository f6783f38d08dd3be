using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The layer over the game that shows what to do next: hand, ring, shade, the helper's card and the two control hints.</summary>
public sealed class StationOnboardingPresentation : Canvas
{
    const float HandSize = 124, RingSize = 42, WorldTargetSize = 96;
    const float Gap = 18, GapAmongKeys = 8;
    const double SlideTime = 1.2, SlideEvery = 1.8;
    static readonly Edges aroundTarget = new(-48, -48, -48, -140);
    static readonly Vector2 fingertip = new(20 / 160f, 8 / 160f);

    public readonly HelperPanel helper;
    public readonly ControlHint lookLesson, walkLesson;
    readonly StationOnboardingFocusGraphic focusShade;
    readonly PictureView hand, touchRing;
    readonly List<Rect> inSight = [];
    ControlHint? shownHint;
    Slider? lastSlider;
    double swipeStartedAt;
    bool shadeHidden;

    public StationOnboardingPresentation() : base("Guidance")
    {
        Level = CanvasLevels.Guidance;
        Reference = StationUITheme.HudSize;
        Whole = true;
        focusShade = Add(new StationOnboardingFocusGraphic { Active = false });
        var voice = Add(new StationOnboardingVoice(static () => The.Lessons.GuidanceStage, VisibleInstruction));
        helper = Add(new HelperPanel(voice));
        lookLesson = Add(new ControlHint(looks: true));
        walkLesson = Add(new ControlHint(looks: false));
        foreach (var speaker in (Element[])[helper, lookLesson, walkLesson])
            speaker.Add(new VoiceButton(voice));
        touchRing = Add(new PictureView(Game.App.Assets.Picture("helper/Ring"), "Ring") { Active = false });
        hand = Add(new PictureView(Game.App.Assets.Picture("helper/PointingHand"), "Hand")
        {
            Active = false,
            Size = new(HandSize),
            Hinge = fingertip,
        });
        Add(new EachFrame(Show));
    }

    /// <summary>The button or slider that the hand points at.</summary>
    public Element? UiTarget { get; private set; }
    /// <summary>The thing that the hand points at.</summary>
    public Node? WorldTarget { get; private set; }
    /// <summary>Where the hand points, in window pixels. Null while it is hidden.</summary>
    public Vector2? Tip => hand.Active ? touchRing.OnScreen.Centre : null;
    /// <summary>The title of the visible instruction. Empty if there is none.</summary>
    public string Title => shownHint?.Title ?? helper.Title;

    Instruction? VisibleInstruction() => Title == "" ? null : new(Title, helper.Body);

    public void PointUI(Element? control) => (UiTarget, WorldTarget) = (control, null);
    public void PointWorld(Node thing) => (UiTarget, WorldTarget) = (null, thing);

    /// <summary>Shows how to drag a slider: the hand moves from its knob to the right end, again and again.</summary>
    public void SwipeSlider(Slider slider)
    {
        if (slider != lastSlider)
            (lastSlider, swipeStartedAt) = (slider, Clock.Now);
        PointUI(slider);
    }

    public void HideShade() => shadeHidden = true;

    /// <summary>Shows how to look around, on the right, or how to walk, on the left.</summary>
    public void ShowControls(bool right) => shownHint = right ? lookLesson : walkLesson;

    public void Clear()
    {
        UiTarget = null;
        WorldTarget = null;
        shownHint = null;
        shadeHidden = false;
        helper.Hush();
    }

    void Show()
    {
        lookLesson.Active = shownHint == lookLesson;
        walkLesson.Active = shownHint == walkLesson;
        shownHint?.Show();
        var window = OnboardingModalScope.Top?.Node;
        Level = Math.Max(CanvasLevels.Guidance, ((window as Canvas ?? UiTarget?.Canvas)?.Level ?? 0) + 1);

        var target = TargetBounds();
        hand.Active = touchRing.Active = target != null;
        focusShade.Active = target != null && !shadeHidden && IsAtCounter;
        if (target is { } area)
            ShowAttention(area);
        KeepInSight(target, window as StationWindow);
        (window as BuyWorkerUI)?.MakeRoom(Title == "" ? 0 : HelperPanel.LeastRoom * PixelsPerUnit);
        helper.Show(inSight, window is StationWindow { Frame: var frame } ? InUnits(frame.OnScreen) : null,
            isLow: window is TabletShopPresentation or BuyWorkerUI || window == null && IsAtCounter);
    }

    static bool IsAtCounter => The.Player.State == SimulationPlayer.States.InServicePoint;

    Rect InUnits(Rect pixels) => pixels.Transformed(Matrix3x2.CreateScale(1 / PixelsPerUnit));

    /// <summary>Returns the area that the hand points at. Null if there is no visible target.</summary>
    Rect? TargetBounds()
    {
        Rect? area = null;
        if (UiTarget is { IsVisible: true, Canvas.Lowered: 0 })
            area = InUnits(UiTarget.OnScreen);
        else if (WorldTarget is { IsActive: true } && App.Look.Camera.ToScreen(TutorialCameraFocus.AimAt(WorldTarget)) is { Z: > 0 } seen)
            area = new Rect(seen.X / PixelsPerUnit, seen.Y / PixelsPerUnit, 0, 0).Grown(WorldTargetSize / 2);
        return area is { } found && Bounds.Contains(found.Centre) ? area : null;
    }

    /// <summary>
    /// Collects the areas that the helper's card must not cover: the target, the cart, the window, the box and the piece that is being
    /// placed. While a bill, the cash drawer or the card terminal is shown, only that has to stay visible.
    /// </summary>
    void KeepInSight(Rect? target, StationWindow? window)
    {
        inSight.Clear();
        foreach (var element in The.Hud.keptClear)
        {
            if (element is CheckoutPanel { IsVisible: true })
            {
                inSight.Add(InUnits(element.OnScreen));
                return;
            }
        }
        if (target == null && The.Hud.itemPointer is { Opacity: > 0, IsOverItsTarget: true })
            target = InUnits(The.Hud.itemPointer.OnScreen);
        if (target is { } area)
            inSight.Add(area.Inside(aroundTarget));
        if (The.Orders.orderComputerUI.isOpen && The.Orders.orderCartManager.HasOrders
            && InUnits(The.Tablet.Cart.OnboardingBuyButton.OnScreen) is var buy)
            inSight.Add(buy.Inside(new Edges(0, -buy.Height, 0, 0))); // with the total above it
        if (window != null)
        {
            foreach (var part in (ReadOnlySpan<Element?>)[window.Frame, window.Title, window.CloseButton])
            {
                if (part != null)
                    inSight.Add(InUnits(part.OnScreen));
            }
        }
        if (The.Guidance.Goal.Alive() is { } goal && goal.Get<DeliveredBox>() != null)
            inSight.Add(InUnits(App.Look.Camera.ToScreen(goal.SeenBounds())));
        if (The.Station.objectPlacer.Ghost.Alive() is { } ghost)
            inSight.Add(InUnits(App.Look.Camera.ToScreen(ghost.SeenBounds())));
    }

    void ShowAttention(Rect area)
    {
        var (tip, wave) = (area.Centre, MathF.Sin((float)(4 * Clock.Now % Math.Tau)));
        var smaller = MathF.Min(area.Width, area.Height);
        var (ring, margin) = (RingSize, Gap);
        if (UiTarget != null)
            (ring, margin) = (MathF.Min(0.6f * smaller, RingSize), MathF.Min(CheckoutPaymentScreens.AnyOpen ? GapAmongKeys : Gap,
                0.12f * smaller));
        focusShade.SetFocus(area.Grown(margin));

        if (App.Input.CapturesMouse)
            (UiTarget?.Find("Key") as KeyCap)?.Stress(); // the mouse is captured, so only the key can press the button

        hand.Zoom = 1;
        if (UiTarget is Slider slider)
        {
            var slid = Geometry.Smooth((float)Math.Min((Clock.Now - swipeStartedAt) % SlideEvery / SlideTime, 1));
            tip.X = area.X + area.Height / 2 + Geometry.Lerp(slider.Value, 1, slid) * (area.Width - area.Height);
        }
        else
            hand.Zoom = 1 + 0.04f * wave;
        if (UiTarget?.Find("Price") is Element price)
            tip.X = (area.X + InUnits(price.OnScreen).X) / 2; // so that the price stays readable

        // The finger touches the lower right of the ring, so that the button's text stays readable.
        var finger = tip + new Vector2(0.3f * ring, 0.3f * ring + (UiTarget is Slider ? 0 : 4 * wave));
        var words = helper.IsActive ? InUnits(helper.OnScreen) : default;
        var foot = finger.Y < words.Y && finger.X > words.X && finger.X < words.Right ? words.Y : Bounds.Height;
        hand.Angle = finger.Y + 0.8f * HandSize > foot ? -90 : finger.X + 0.7f * HandSize > Bounds.Width ? 80 : 0;
        hand.Offset = finger - fingertip * HandSize;
        var swell = (wave + 1) / 2;
        touchRing.Put(tip.X - ring / 2, tip.Y - ring / 2, ring, ring);
        (touchRing.Zoom, touchRing.Opacity) = (0.88f + 0.24f * swell, 0.65f + 0.3f * swell);
    }
}
