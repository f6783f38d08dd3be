using Tollaven.Engine;

namespace Tollaven;

/// <summary>A word astride the upper right corner of a button. It is made once the button has its size, and takes its own from that.</summary>
sealed class ButtonSticker : Element
{
    const float LeastShare = 0.029f; // of the window's height

    public ButtonSticker(Element button, Style face, Func<float, TextStyle> words) : base("Sticker")
    {
        // The tablet's measures are so small that the words would be lost.
        var legible = LeastShare * Game.App.Size.Y / button.Canvas!.PixelsPerUnit;
        var height = MathF.Max(Math.Clamp(button.Bounds.Height * 0.46f, 24, 58), legible);
        var width = 2.15f * height;
        (Anchor, Pivot, Offset, Size) = (Anchor.TopRight, new(0.5f), new(-0.38f * width, -0.1f * height), new(width, height));
        Floats = Verbatim = true;
        this.On(face, 14);
        Label = Add(new Label("", words(0.62f * height)));
    }

    public Label Label { get; }
}
