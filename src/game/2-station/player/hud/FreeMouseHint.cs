using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells players who have freed the mouse with Escape how to turn the view again.</summary>
public sealed class FreeMouseHint : Row
{
    public FreeMouseHint() : base("Free mouse hint")
    {
        Anchor = Anchor.Centre;
        Offset = new(0, 170);
        Height = 46;
        Padding = new(18, 0, 18, 0);
        Hit = Hit.BranchThrough;
        Add(new Panel(HudSurfaces.TaskPill) { Floats = true });
        Add(new Label("Click to look around", StationUITheme.Hud(22, StationUITheme.HudInk)));
        Add(new EachFrame(() => Opacity = IsNeeded ? 1 : 0));
    }

    static bool IsNeeded => The.Player.player.Get<MouseCapture>() is { IsFreed: true } && !OnboardingModalScope.BlocksTaskHud
        && The.Player.IsFree && Game.App.Input.LastDevice != Device.Touch;
}
