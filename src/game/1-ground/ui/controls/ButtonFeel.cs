using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Makes a button click, shrink a little when pressed, and spring back. Its surface darkens while pressed and fades while disabled.
/// </summary>
public sealed class ButtonFeel : Component
{
    const float PressedZoom = 0.96f;
    const double Fade = 0.06;

    readonly Button button;
    Tween? press;

    /// <summary>Add this before other code listens to the button, so that its own sounds can replace the click.</summary>
    public ButtonFeel(Button button, Element? surface = null, bool silent = false)
    {
        this.button = button;
        if (!silent)
            button.Clicked.Add(Click);
        button.PressedDown.Add(() => ScaleTo(PressedZoom, 0.065, Ease.QuadOut));
        button.PressEnded.Add(() => ScaleTo(1, 0.15, Ease.BackOut));
        button.StateChanged.Add(state =>
        {
            if (button.IsHeld && state != ControlState.Pressed)
                ScaleTo(1, 0.1, Ease.QuadOut); // the pointer has left the button, so releasing it does nothing
            if (surface != null)
                Tint(surface, state);
        });
    }

    static void Click()
    {
        SoundManager.PlayEffect(Sounds.uiClick);
        Vibrations.Light();
    }

    /// <summary>Plays the press animation, for a button that was pressed with a key.</summary>
    public void Dip()
    {
        button.Zoom = PressedZoom;
        ScaleTo(1, 0.15, Ease.BackOut);
    }

    /// <summary>Makes a button pulse gently while it waits to be pressed. Call this in every frame.</summary>
    public void Idle(double time)
    {
        if (!button.IsHeld && press is not { IsDone: false })
            button.Zoom = button.CanBeUsed ? 1 + 0.012f * (float)Math.Sin(2.4 * time) : 1;
    }

    void ScaleTo(float size, double time, Ease ease)
    {
        if (IsLive)
            press = Node.ScaleTo(new(size, size, 1), time).Ease(ease);
    }

    void Tint(Element surface, ControlState state)
    {
        var goal = state switch
        {
            ControlState.Pressed => StationUITheme.PressedTint,
            ControlState.Disabled => StationUITheme.DisabledTint,
            _ => Colour.White,
        };
        var from = surface.Tint;
        // Also fades to a colour that the surface already has. After a very short press, this replaces a fade that hasn't begun yet.
        if (IsLive)
            surface.Tween("tint", Fade, t => surface.Tint = from.Mix(goal, t));
        else
            surface.Tint = goal;
    }

    protected override void Disabled() => button.Zoom = 1;
}
