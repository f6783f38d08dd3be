using Tollaven.Engine;

namespace Tollaven;

/// <summary>A button on the screen of a table. It also shows its key.</summary>
public sealed class TableButton : CasinoButton
{
    static readonly Colour pressed = new(0.85f, 0.85f, 0.85f), dimmed = new(0.8f, 0.82f, 0.78f);

    public TableButton(string label, Colour colour, string key, Action action, Func<bool> usable, float size = 24)
        : base(label, key, action, usable)
    {
        var face = Add(TableStyle.Plate(colour, glossy: true));
        Label = Add(new Label(label, TableStyle.WordsOn(colour, size)) { Margin = new(10, 1, 10, 22) });
        var cap = Add(new KeyCap(key) { Anchor = Anchor.Bottom, Offset = new(0, -14) });
        Add(new EachFrame(() =>
        {
            Tint = State == ControlState.Pressed ? pressed : Colour.White;
            Label.Tint = cap.Tint = Disabled ? Colour.White.Fade(0.7f) : Colour.White;
            face.Colour = Disabled ? (colour * dimmed).Mix(TableStyle.Shell, 0.4f) :
                State == ControlState.PointedAt ? colour.Mix(Colour.White, 0.12f) : colour;
            face.Border = StartsRound && !Disabled ? TableStyle.Gold : TableStyle.Line;
        }));
    }

    public Label Label { get; }
    /// <summary>Gives the button a golden border while it can be used.</summary>
    public bool StartsRound { get; init; }
}
