using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells players to hold the button if the thing that they aim at needs it, and then shows the progress.</summary>
public sealed class HoldHint : Row
{
    readonly Label words = new("", StationUITheme.Hud(22, StationUITheme.HudInk));
    readonly Meter fillingImage = new(Meter.Filler.Green) { Width = 150 };
    readonly KeyCap key = new("interact");

    public HoldHint() : base("Hold hint")
    {
        Anchor = Anchor.Centre;
        Offset = new(0, 110);
        Height = 46;
        Padding = new(14, 0, 18, 0);
        Gap = 10;
        Hit = Hit.BranchThrough;
        Add(new Panel(HudSurfaces.TaskPill) { Floats = true });
        Add(key);
        Add(words);
        Add(fillingImage);
        Add(new EachFrame(Show));
    }

    void Show()
    {
        var hint = The.Player.rayController.interactableObjectLooking.Alive()?.HoldHint ?? "";
        var progress = The.InteractButton.Progress;
        Opacity = hint == "" ? 0 : 1;
        if (hint != "")
            words.Text = hint;
        key.Active = words.Active = progress == 0;
        fillingImage.Active = progress > 0;
        fillingImage.ShowAtOnce(progress);
    }
}
