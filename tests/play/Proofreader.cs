using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Reads all that is in sight and names what a player would stumble over.</summary>
public static class Proofreader
{
    const float Slack = 2; // pixels
    const float LeastPixels = 10.5f; // in a window 720 pixels high
    const float LeastPixelsWhenForced = 12; // smaller than its style meant it ever to be
    const float LeastShareOnSigns = 0.6f; // of the size that the sign was made for

    /// <summary>In every language. English comes last, and stays.</summary>
    public static List<string> MisprintsInAnyLanguage(this Visitor visitor) => [.. Loc.Codes.Reverse().SelectMany(code =>
    {
        Loc.Select(code);
        return visitor.Misprints();
    }).Distinct()];

    /// <summary>Texts without a row in the table, and those that find no room in the language of the moment.</summary>
    /// <param name="place">Without one, all is read.</param>
    public static IEnumerable<string> Misprints(this Visitor visitor, Element? place = null)
    {
        foreach (var sheet in Graphics(visitor, place).GroupBy(graphic => graphic.Canvas, (_, graphics) => graphics.ToList()))
        {
            foreach (var label in sheet.OfType<Label>())
            {
                if (!label.IsVerbatim && !IsTranslated(label))
                    yield return $"{label.Parent!.Path}: \"{label.Text}\" has no row";
                if ((Squeezed(label) ?? Crowded(label, sheet)) is { } fault)
                    yield return $"{label.Parent!.Path}: \"{label.Text}\" ({Loc.Current}) {fault}";
            }
        }
    }

    /// <summary>On the screen and on signs in the world.</summary>
    public static List<Label> Labels(this Visitor visitor) => [.. Graphics(visitor).OfType<Label>()];

    /// <summary>On each canvas from the back to the front.</summary>
    static IEnumerable<Graphic> Graphics(Visitor visitor, Element? place = null)
    {
        visitor.App.Interface.LayoutNow();
        var roots = visitor.App.Interface.Canvases.Where(canvas => canvas is { IsActive: true, Parent: not Element });
        return (place != null ? Awake(place) : roots.SelectMany(Awake))
            .OfType<Graphic>().Where(graphic => graphic.IsVisible && graphic is not Label { Text: "" });
    }

    static IEnumerable<Node> Awake(Node node) => node.Children.Where(child => child.Active).SelectMany(Awake).Prepend(node);

    static bool IsTranslated(Label label) => Loc.Has(label is LocalizedText pattern ? pattern.Key : label.Text);

    static string? Squeezed(Label label)
    {
        if (label.IsCut)
            return "is cut";
        if (label.Canvas!.IsInWorld)
            return label.FontSize < label.Style.Size * LeastShareOnSigns ? $"has shrunk to {label.FontSize / label.Style.Size:P0}" : null;
        var pixels = label.FontSize * label.Canvas.PixelsPerUnit * 720 / label.App.Size.Y;
        var isForced = label.FontSize < (label.Style.LeastSize > 0 ? label.Style.LeastSize : label.Style.Size) - 0.01f;
        var least = isForced ? LeastPixelsWhenForced : label.Parent is KeyCap ? 0 : LeastPixels; // a key is zoomed to its size
        return pixels < least ? $"is only {pixels:0.0} pixels high" : null;
    }

    static string? Crowded(Label label, List<Graphic> sheet)
    {
        var ink = label.Ink;
        if (label.Parent is Stack stack && !label.Floats && !Inside(ink, stack.Area()))
            return "stands out of its place";
        if (label.ToCanvas.M12 != 0)
            return null; // it stands aslant, and the upright box around it says nothing
        var index = sheet.IndexOf(label);
        var ground = sheet.FindLastIndex(index, other => other is Panel && other.Area().Holds(ink.Centre));
        if (ground >= 0 && (label.Parent == sheet[ground] || label.Parent == sheet[ground].Parent) && !Inside(ink, sheet[ground].Area()))
            return "stands out over its ground";
        if (!IsUnclipped(label, ink))
            return null;
        var card = (ground >= 0 ? sheet[ground] : label).Parent!;
        // What lies under its ground can't be seen, and what lies over all of it is another page.
        for (var i = ground + 1; i < sheet.Count; i++)
        {
            var other = sheet[i];
            if (!IsUnclipped(other, ink))
                continue;
            if (i > index && other is Panel && Inside(ink, other.Area()))
                break;
            if (!other.IsPartOf(card) && (other is not Label || other.IsVerbatim || label.IsVerbatim))
                continue; // coins, sums and pins pass over everything
            if (i < index && other is Label neighbour && neighbour.Text != label.Text && Touches(label, neighbour.Ink))
                return $"runs into \"{neighbour.Text}\"";
            var isSign = other is IconView || other is not Label && other.Parent is KeyCap;
            if (isSign && !label.IsVerbatim && !Inside(ink, other.Area()) && Touches(label, other.Area()))
                return other is IconView ? "runs into an icon" : "runs into a key";
        }
        return null;
    }

    /// <summary>False for what is scrolled out of sight there.</summary>
    static bool IsUnclipped(Element element, Rect place) =>
        (!element.Clips || element.Area().Holds(place.Centre)) && (element.Parent is not Element parent || IsUnclipped(parent, place));

    /// <summary>Letter by letter: beside a short line there is room.</summary>
    static bool Touches(Label label, Rect other)
    {
        other = other.Grown(-Slack);
        return label.Ink.Meets(other) && Enumerable.Range(0, label.LetterCount).Select(label.PlaceOf)
            .Any(letter => letter.Width > 0 && letter.Moved(ToPixels(label)).Meets(other));
    }

    /// <summary>In pixels like <see cref="Label.Ink"/>. The same from wherever the player looks at a sign in the world.</summary>
    static Rect Area(this Element element) =>
        new Rect(0, 0, element.Bounds.Width, element.Bounds.Height).Moved(ToPixels(element));

    static Matrix3x2 ToPixels(Element element) => element.ToCanvas * Matrix3x2.CreateScale(element.Canvas?.PixelsPerUnit ?? 1);

    static bool Inside(Rect inner, Rect outer) =>
        outer.Grown(Slack) is var room && room.Holds(inner.Place) && room.Holds(inner.Place + inner.Size);
}
