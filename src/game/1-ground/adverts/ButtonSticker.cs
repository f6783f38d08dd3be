using Tollaven.Engine;

namespace Tollaven;

/// <summary>A small label on the upper right corner of a button. Its size depends on the button's size at the time it is made.</summary>
sealed class ButtonSticker : Element
{
    const float LeastShare = 0.029f; // of the window's height

    public ButtonSticker(Element button, Style face, Func<float, TextStyle> styleOfSize) : base("Sticker")
    {
        var fitting = Math.Clamp(button.Bounds.Height * 0.46f, 24, 58);
        // On the tablet, the text would be too small to read. There the sticker is larger and grows away from the button's own text.
        var height = MathF.Max(fitting, LeastShare * Game.App.Size.Y / button.Canvas!.PixelsPerUnit);
        var width = 2.15f * height;
        Anchor = Anchor.TopRight;
        Pivot = new(0.5f);
        Size = new(width, height);
        Offset = new(-0.38f * width, 0.12f * fitting - (height - fitting));
        Floats = Verbatim = true;
        this.On(face, 14);
        Label = Add(new Label("", styleOfSize(0.62f * height)));
    }

    public Label Label { get; }
}
