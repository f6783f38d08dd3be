using Tollaven.Engine;

namespace Tollaven;

/// <summary>A painted button of the machine. It lights up under the mouse and darkens while it can't be used.</summary>
public sealed class SlotButton : Button
{
    const double Fade = 0.15;

    readonly PictureView face, shine;

    /// <param name="key">The action that presses it, too.</param>
    public SlotButton(string name, string picture, string key, Action clicked) : base(null, name)
    {
        face = Add(new PictureView(CozySlotArt.Get(picture)));
        shine = Add(CozySlotArt.Glow(Colour.White));
        // What a button does has its own sound.
        Add(new ButtonFeel(this, silent: true));
        Add(new ButtonKey(this, key, below: true));
        Clicked.Add(clicked);
        StateChanged.Add(Dress);
    }

    public Element Face => face;
    public Colour Shade { get; set; } = new(0.68f, 0.64f, 0.74f);

    void Dress(ControlState state)
    {
        var (from, goal) = (face.Tint, Disabled ? Shade : Colour.White);
        face.Tween("tint", Fade, share => face.Tint = from.Mix(goal, share));
        shine.FadeFrom(shine.Opacity, state == ControlState.PointedAt ? 0.2f : 0, Fade);
    }
}
