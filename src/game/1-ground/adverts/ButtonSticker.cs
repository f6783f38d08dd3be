using Tollaven.Engine;

namespace Tollaven;

/// <summary>A word astride the upper right corner of a button. Its size follows from the one the button has by then.</summary>
sealed class ButtonSticker : Element
{
    const float LeastShare = 0.029f; // of the window's height

    public ButtonSticker(Element button, Style face, Func<float, TextStyle> words) : base("Sticker")
    {
        var fitting = Math.Clamp(button.Bounds.Height * 0.46f, 24, 58);
        // The tablet's measures are so small that the words would be lost. There it grows, away from the button's own.
        var height = MathF.Max(fitting, LeastShare * Game.App.Size.Y / button.Canvas!.PixelsPerUnit);
        var width = 2.15f * height;
        Anchor = Anchor.TopRight;
        Pivot = new(0.5f);
        Size = new(width, height);
        Offset = new(-0.38f * width, 0.12f * fitting - (height - fitting));
        Floats = Verbatim = true;
        this.On(face, 14);
        Label = Add(new Label("", words(0.62f * height)));
    }

    public Label Label { get; }
}
