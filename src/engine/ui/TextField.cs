using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A line of text that the player can edit. After a press, it gets all keys until Return, Escape or a press elsewhere.</summary>
public class TextField : Control
{
    const int MostLetters = 40;

    readonly Label label, hint;
    readonly Shape caret;

    public TextField(TextStyle style, string hint = "")
    {
        style = style with { Marks = false, Wrap = false };
        this.hint = Add(new Label(hint, style with { Colour = style.Colour.Fade(0.5f) }));
        label = Add(new Label("", style) { Verbatim = true });
        caret = Add(new Shape((pen, size) => pen.Box(new(0, 0, size.X, size.Y), size.X / 2, style.Colour))
        {
            Size = new(style.Size * 0.08f, style.Size),
        });
    }

    /// <summary>Raised when the player changes the text.</summary>
    public Signal<string> Changed { get; } = new();
    /// <summary>Raised when the player presses Return.</summary>
    public Signal<string> Done { get; } = new();

    public string Text
    {
        get => label.Text;
        set => label.Text = value;
    }

    protected internal override bool TakesFocus => true;

    protected internal override void Typed(string text) => Write(Text + string.Concat(text.Where(letter => !char.IsControl(letter))));

    protected internal override void KeyPressed(string key)
    {
        switch (key)
        {
            case "Backspace" when Text.Length > 0:
                Write(Text[..^(char.IsLowSurrogate(Text[^1]) && Text.Length > 1 ? 2 : 1)]);
                break;
            case "Return":
                App.Interface.Focus = null;
                Done.Raise(Text);
                break;
            case "Escape":
                App.Interface.Focus = null;
                break;
        }
    }

    void Write(string text)
    {
        if (text.Length > MostLetters || text == Text)
            return;
        Text = text;
        Changed.Raise(text);
    }

    private protected override void BeforeLayout()
    {
        base.BeforeLayout();
        hint.Active = Text.Length == 0;
        caret.Active = App.Interface.Focus == this && App.Real.Now % 1 < 0.6;
    }

    private protected override Rect Place(Element child)
    {
        var place = base.Place(child);
        if (child != caret)
            return place;
        var text = label.Fit(Bounds.Width).X;
        var free = Bounds.Width - text;
        var from = label.Style.Across switch { Align.Start => 0, Align.Centre => free / 2, _ => free };
        return place with { X = from + text + 1, Y = (Bounds.Height - place.Height) / 2 };
    }
}
