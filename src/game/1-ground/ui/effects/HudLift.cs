using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps a canvas of the HUD above the window that a gift comes out of, until everything has arrived.</summary>
public sealed class HudLift : Component
{
    Holds? flights;
    int level;

    /// <summary>Raises a canvas over the window of the gift. Returns null if the gift doesn't come out of a window.</summary>
    public static Hold? Over(Element? source, Canvas? canvas)
    {
        if (canvas == null || source?.IsPartOf<OnboardingModalScope>() != true)
            return null;
        var lift = canvas.Get<HudLift>() ?? canvas.Add(new HudLift { level = canvas.Level });
        return (lift.flights ??= new(raised => canvas.Level = raised ? CanvasLevels.RaisedWallets : lift.level)).Take();
    }
}
