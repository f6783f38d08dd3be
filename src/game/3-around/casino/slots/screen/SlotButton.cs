using Tollaven.Engine;

namespace Tollaven;

/// <summary>A button of the slot machine. It lights up under the mouse, and is darker while it can't be used.</summary>
public sealed class SlotButton : CasinoButton
{
    const double Fade = 0.15;

    readonly PictureView face, shine;

    public SlotButton(string name, string picture, string key, Action action, Func<bool> usable) : base(name, key, action, usable)
    {
        face = Add(new PictureView(CozySlotArt.Get(picture)));
        shine = Add(CozySlotArt.Glow(Colour.White));
        Add(new KeyCap(key) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0.25f) });
        StateChanged.Add(ShowState);
    }

    public Element Face => face;
    public Colour Shade { get; init; } = new(0.68f, 0.64f, 0.74f);

    void ShowState(ControlState state)
    {
        var (from, goal) = (face.Tint, Disabled ? Shade : Colour.White);
        face.Tween("tint", Fade, share => face.Tint = from.Mix(goal, share));
        shine.FadeFrom(shine.Opacity, state == ControlState.PointedAt ? 0.2f : 0, Fade);
    }
}
