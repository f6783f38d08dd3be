using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Measures the contrast between texts on the screen and their background. Needs a window.</summary>
public static class Legibility
{
    const float LeastContrast = 3; // the minimum for large letters in accessibility guidelines
    const float ListEnd = 44; // units at the bottom of a list in which it fades out
    const float CoreShare = 0.04f; // the share of a text's pixels that its strokes cover completely

    /// <summary>Lists the visible texts that are too similar to their background.</summary>
    public static List<string> FaintTexts(this Visitor visitor)
    {
        var labels = visitor.Labels().Where(label => !label.Canvas!.IsInWorld && !IsInBackground(label)).ToList();
        var written = visitor.Picture();
        var opacities = labels.ConvertAll(label => label.Opacity);
        labels.ForEach(label => label.Opacity = 0);
        visitor.App.Interface.LayoutNow();
        var blank = visitor.Picture();
        foreach (var (label, opacity) in labels.Zip(opacities))
            label.Opacity = opacity;
        visitor.App.Interface.LayoutNow();
        return [.. labels.Select(label => (Label: label, Contrast: Contrast(label.Ink, written, blank)))
            .Where(text => text.Contrast is > 0 and < LeastContrast)
            .Select(text => $"{text.Label.Parent!.Path}: \"{text.Label.Text}\" has a contrast of {text.Contrast:0.0}")];
    }

    /// <summary>True for texts that nobody has to read: behind an open window, or where a list fades out.</summary>
    static bool IsInBackground(Label label)
    {
        var window = (OnboardingModalScope.Top?.Node as Element)?.Canvas;
        return window != null && label.Canvas!.Level < window.Level
            || ListAround(label) is { } list && label.Ink.Bottom > list.OnScreen.Bottom - ListEnd * label.Canvas!.PixelsPerUnit;
    }

    static Scroll? ListAround(Node? node) => node is null or Scroll ? (Scroll?)node : ListAround(node.Parent);

    /// <summary>Returns a contrast between 1 and 21, or 0 if the text can't be seen.</summary>
    static float Contrast(Rect ink, Picture written, Picture blank)
    {
        var (left, right) = (Math.Max(0, (int)ink.X), Math.Min(written.Width, (int)MathF.Ceiling(ink.Right)));
        var (top, bottom) = (Math.Max(0, (int)ink.Y), Math.Min(written.Height, (int)MathF.Ceiling(ink.Bottom)));
        var contrasts = new List<float>();
        for (var y = top; y < bottom; y++)
        {
            for (var x = left; x < right; x++)
            {
                var (one, other) = (Light(written, x, y), Light(blank, x, y));
                contrasts.Add((MathF.Max(one, other) + 0.05f) / (MathF.Min(one, other) + 0.05f));
            }
        }
        contrasts.Sort();
        return contrasts.Count == 0 || contrasts[^1] < 1.02f ? 0 : contrasts[^(1 + (int)(contrasts.Count * CoreShare))];
    }

    static float Light(Picture picture, int x, int y)
    {
        var at = 4 * (y * picture.Width + x);
        var light = new Colour(picture.Pixels[at] / 255f, picture.Pixels[at + 1] / 255f, picture.Pixels[at + 2] / 255f).Linear();
        return 0.2126f * light.X + 0.7152f * light.Y + 0.0722f * light.Z;
    }
}
