/*
 * An on/off switch whose track colour, word and text margins all follow IsOn; Restyle applies
 * them, whether the value changes through Changed or through Show.
 */
using Tollaven.Engine;

namespace Tollaven;

public sealed class StationSwitch : Toggle
{
    static readonly Finish
        on = new(999, new(0, "#DEB474") { Down = 2 }, new(0, "#10621C", "#FFFCEE"), new(2, "#1BA930", "#35CA4C")),
        off = new(999, new(0, "#DEB474") { Down = 2 }, new(0, "#6F1A1E", "#FFFCEE"), new(2, "#BF2C33", "#E1474F")),
        knob = new(999, new(0, "#2E160566") { Down = 3, Softness = 6 }, new(0, "#FFFFFF", "#DECEB4"), new(2.5f, "#FAF6EE", "#FFFFFF"));

    readonly Panel track;
    readonly Label text;

    public StationSwitch(bool isOn, Action<bool>? changed = null)
        : base(isOn, new Panel(knob) { Anchor = Anchor.Left, Size = new(47), Offset = new(5, -1), Margin = new(0, 0, 5, 0) }, "Switch")
    {
        Size = new(182, 56);
        track = Add(new Panel(isOn ? on : off));
        track.Order = 0;
        text = Add(new Label(isOn ? "ON" : "OFF", StationUITheme.Text(TextRole.Action, light: true, size: 25)));
        text.Order = 1;
        Add(new ButtonFeel(this));
        Changed.Add(_ => Restyle());
        if (changed != null)
            Changed.Add(changed);
        // The text has no margin until this first call, which needs both track and text to be set.
        Restyle();
    }

    /// <summary>Shows a value without raising <see cref="Toggle.Changed"/>.</summary>
    public void Show(bool value)
    {
        // Changed isn't raised here, so the Restyle listener won't run and the look must be
        // updated by hand.
        IsOn = value;
        Restyle();
    }

    void Restyle()
    {
        track.Finish = IsOn ? on : off;
        text.Text = IsOn ? "ON" : "OFF";
        // The wide margin leaves room for the knob: 5 + 47 = 52 of the 58 units. The word keeps
        // 182 - 18 - 58 = 106 either way.
        text.Margin = IsOn ? new(18, 0, 58, 0) : new(58, 0, 18, 0);
    }
}
