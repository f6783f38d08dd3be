using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A warning next to the button that opens a shop. It appears when the shop is empty and nothing is on its way.</summary>
public sealed class MarketStockHudWarning : Component
{
    const double CheckEvery = 0.25;
    const float pulseDuration = 1.8f, pulseAmount = 0.04f;
    const float Near = 9, FadeTime = 0.15f;
    static readonly Colour ink = "#5A2E0F";

    /// <summary>Held while something else tells the player when to order.</summary>
    public static readonly Holds Held = Game.Holds();

    readonly Launcher launcher;
    readonly Func<bool> needsOrder;
    readonly Element warning;
    readonly List<Waiting> everybody = [];
    readonly Throttle stockChecks = new(CheckEvery);
    double since;
    bool wasShown;

    public MarketStockHudWarning(Launcher launcher, string hint, Func<bool> needsOrder)
    {
        this.launcher = launcher;
        this.needsOrder = needsOrder;
        warning = launcher.Add(new Element("Out of stock") { Active = false, Hit = Hit.BranchThrough }).Put(-334, 4.5f, 306, 78);
        warning.Add(new Panel(HudSurfaces.CreamLauncher));
        warning.Add(new Shape(DrawTail)).Put(305, 24, 22, 30);
        warning.Add(new IconView("Warning")).Put(16, 14, 49, 49);
        warning.Add(new Label("OUT OF STOCK!", StationUITheme.Hud(21, ink))).Put(78, 11, 216, 27);
        warning.Add(new Label(hint, StationUITheme.Hud(17, ink))).Put(78, 42, 216, 23);
    }

    protected override void Started() => The.Hud.keptClear.Add(warning);

    // The tail covers the bubble's rim, so that both look like one shape.
    static void DrawTail(Pen pen, Vector2 size)
    {
        pen.Form([new(0, 3), new(size.X, size.Y / 2 + 3), new(0, size.Y + 3)], "#56391F59", "#56391F59");
        pen.Form([default, new(size.X, size.Y / 2), new(0, size.Y)], "#FFFDF4", "#C58D49");
        pen.Form([new(-3, 0), new(size.X - 3, size.Y / 2), new(-3, size.Y)], "#FBF0DC", "#F7E6CC");
    }

    bool MayShow => launcher is { IsActive: true, CanBeUsed: true } && !Held.Any
        && !StationOpening.PreparingStation && !OnboardingModalScope.BlocksTaskHud && !StationSimulationTime.Clock.Paused;

    protected override void Update()
    {
        if (!MayShow)
        {
            warning.Active = false;
            stockChecks.Reset();
        }
        else if (stockChecks.Allows(App.Real))
        {
            var empty = needsOrder();
            if (empty && !warning.Active)
                since = App.Real.Now;
            warning.Active = empty;
        }
        var swelling = warning.Active ? 0.5f - 0.5f * MathF.Cos(MathF.Tau * (float)(App.Real.Now - since) / pulseDuration) : 0;
        if (warning.Active || wasShown)
            launcher.Zoom = 1 + pulseAmount * swelling;
        wasShown = warning.Active;
        warning.Opacity = Geometry.Towards(warning.Opacity, warning.Active && CoversSomebody() ? 0 : 1, App.Real.Delta / FadeTime);
    }

    /// <summary>
    /// True if the warning covers somebody nearby who waits for the player. It fades out then, but the launcher keeps pulsing.
    /// </summary>
    bool CoversSomebody()
    {
        foreach (var each in Waiting.All(everybody))
        {
            if (Geometry.FlatDistance(each.Node.WorldPosition, App.Look.Camera.Place) < Near && each.OnScreen.Overlaps(warning.OnScreen))
                return true;
        }
        return false;
    }
}
