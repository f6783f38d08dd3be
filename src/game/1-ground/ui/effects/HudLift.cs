using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps a sheet of the HUD above the window that pays, until the last gift has arrived on it.</summary>
public sealed class HudLift : Component
{
    Holds? flights;
    int level;

    /// <summary>Lifts a sheet over the gift's window. Null when the gift does not come out of one.</summary>
    public static Hold? Over(Element? source, Canvas? sheet)
    {
        if (sheet == null || source?.IsPartOf<OnboardingModalScope>() != true)
            return null;
        var lift = sheet.Get<HudLift>() ?? sheet.Add(new HudLift { level = sheet.Level });
        return (lift.flights ??= new(raised => sheet.Level = raised ? CanvasLevels.RaisedWallets : lift.level)).Take();
    }
}
