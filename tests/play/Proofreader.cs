using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Reads all that is in sight and names what a player would stumble over.</summary>
public static class Proofreader
{
    const float Slack = 2; // pixels
    const float LeastPixels = 12;

    /// <summary>Texts without a row in the table, and those that find no room in the language of the moment.</summary>
    public static IEnumerable<string> Misprints(this Visitor visitor)
    {
        var labels = visitor.Labels();
        foreach (var label in labels)
        {
            var name = $"{label.Parent!.Path}: \"{label.Text}\" ({Loc.Current})";
            if (!label.IsVerbatim && !Loc.Has(label is LocalizedText pattern ? pattern.Key : label.Text))
                yield return $"{label.Parent.Path}: \"{label.Text}\" has no row";
            if (label.IsCut)
                yield return $"{name} is cut";
            else if (label.FontSize < (label.Style.LeastSize > 0 ? label.Style.LeastSize : label.Style.Size) - 0.01f &&
                Pixels(label) < LeastPixels)
                yield return $"{name} has shrunk to {Pixels(label):0.0} pixels";
            else if (label.Parent is Stack stack && !label.Floats && !Inside(label.Ink, stack.OnScreen))
                yield return $"{name} stands out of its place";
            foreach (var other in labels.TakeWhile(other => other != label))
            {
                if (other.Parent == label.Parent && other.Ink.Grown(-Slack).Meets(label.Ink))
                    yield return $"{name} runs into \"{other.Text}\"";
            }
        }
    }

    /// <summary>On the screen and on signs in the world.</summary>
    public static List<Label> Labels(this Visitor visitor)
    {
        visitor.App.Interface.LayoutNow();
        return [.. visitor.App.Interface.Canvases.Where(canvas => canvas.IsActive).SelectMany(Sight.Below).OfType<Label>()
            .Where(label => label.IsVisible && label.Text != "").Distinct()];
    }

    /// <summary>How large its letters are in a window 720 pixels high. A sign in the world can be walked up to.</summary>
    static float Pixels(Label label) =>
        label.Canvas!.IsInWorld ? float.MaxValue : label.FontSize * label.Canvas.PixelsPerUnit * 720 / label.App.Size.Y;

    static bool Inside(Rect inner, Rect outer) =>
        outer.Grown(Slack) is var room && room.Holds(inner.Place) && room.Holds(inner.Place + inner.Size);
}
