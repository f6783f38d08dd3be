using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Reads all that is in sight and names what a player would stumble over.</summary>
public static class Proofreader
{
    const float Slack = 2; // pixels

    /// <summary>Texts without a row in the table, and those that find no room in the language of the moment.</summary>
    public static IEnumerable<string> Misprints(this Visitor visitor)
    {
        visitor.App.Interface.LayoutNow();
        var labels = visitor.App.Interface.Canvases.SelectMany(canvas => canvas.Below()).OfType<Label>()
            .Where(label => label.IsVisible && label.Text != "").Distinct().ToList();
        foreach (var label in labels)
        {
            var name = $"\"{label.Text}\" ({Loc.Current})";
            if (!label.Verbatim && !Loc.Has(label is LocalizedText pattern ? pattern.Key : label.Text))
                yield return $"\"{label.Text}\" has no row";
            if (label.IsCut)
                yield return $"{name} is cut";
            else if (label.Parent is Stack stack && !label.Floats && !Inside(label.Ink, stack.OnScreen))
                yield return $"{name} stands out of its place";
            foreach (var other in labels.TakeWhile(other => other != label))
            {
                if (other.Parent == label.Parent && other.Ink.Grown(-Slack).Meets(label.Ink))
                    yield return $"{name} runs into \"{other.Text}\"";
            }
        }
    }

    static bool Inside(Rect inner, Rect outer) => outer.Grown(Slack) is var room && room.Holds(inner.Place) && room.Holds(inner.Place + inner.Size);
}
