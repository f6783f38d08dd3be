using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Finds visible texts that are not translated, too long for their place, too small, or that overlap something.</summary>
public static class Proofreader
{
    const float Slack = 2; // pixels
    const float LeastPixels = 10.5f; // in a window 720 pixels high
    const float LeastPixelsWhenForced = 12; // for texts that had to shrink below the smallest size of their style
    const float LeastShareOnSigns = 0.6f; // of the font size in the sign's style

    /// <summary>Checks all languages. English comes last, so the game is in English afterwards.</summary>
    public static List<string> MisprintsInAnyLanguage(this Visitor visitor) => [.. Loc.Codes.Reverse().SelectMany(code =>
    {
        Loc.Select(code);
        return visitor.Misprints();
    }).Distinct()];

    /// <summary>Finds texts without a row in the table, and texts that don't fit in the current language.</summary>
    /// <param name="place">Only checks this element and everything in it. Null checks everything visible.</param>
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

    /// <summary>Returns all visible texts, on the screen and on signs in the world.</summary>
    public static List<Label> Labels(this Visitor visitor) => [.. Graphics(visitor).OfType<Label>()];

    /// <summary>Returns everything visible. Within each canvas, it is sorted from back to front.</summary>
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
        var least = isForced ? LeastPixelsWhenForced : label.Parent is KeyCap ? 0 : LeastPixels; // key caps are scaled as a whole
        return pixels < least ? $"is only {pixels:0.0} pixels high" : null;
    }

    static string? Crowded(Label label, List<Graphic> sheet)
    {
        var ink = label.Ink;
        if (label.Parent is Stack stack && !label.Floats && !Inside(ink, stack.Area()))
            return "doesn't fit into its place";
        if (label.ToCanvas.M12 != 0)
            return null; // it is tilted, so its bounding box says nothing
        var index = sheet.IndexOf(label);
        var background = sheet.FindLastIndex(index, other => other is Panel && other.Area().Contains(ink.Centre));
        if (background >= 0 && (label.Parent == sheet[background] || label.Parent == sheet[background].Parent)
            && !Inside(ink, sheet[background].Area()))
            return "reaches beyond its background";
        if (!IsUnclipped(label, ink))
            return null;
        var card = (background >= 0 ? sheet[background] : label).Parent!;
        // Anything below the background is hidden, and a panel that covers the whole text belongs to another page.
        for (var i = background + 1; i < sheet.Count; i++)
        {
            var other = sheet[i];
            if (!IsUnclipped(other, ink))
                continue;
            if (i > index && other is Panel && Inside(ink, other.Area()))
                break;
            if (!other.IsPartOf(card) && (other is not Label || other.IsVerbatim || label.IsVerbatim))
                continue; // coins, sums and pins may cross anything
            if (i < index && other is Label neighbour && neighbour.Text != label.Text && Touches(label, neighbour.Ink))
                return $"runs into \"{neighbour.Text}\"";
            var isSign = other is IconView || other is not Label && other.Parent is KeyCap;
            if (isSign && !label.IsVerbatim && !Inside(ink, other.Area()) && Touches(label, other.Area()))
                return other is IconView ? "runs into an icon" : "runs into a key";
        }
        return null;
    }

    /// <summary>False if a list has scrolled this place of the element out of sight.</summary>
    static bool IsUnclipped(Element element, Rect place) =>
        (!element.Clips || element.Area().Contains(place.Centre)) && (element.Parent is not Element parent || IsUnclipped(parent, place));

    /// <summary>Checks every single letter, because there is room next to a short line.</summary>
    static bool Touches(Label label, Rect other)
    {
        other = other.Grown(-Slack);
        return label.Ink.Overlaps(other) && Enumerable.Range(0, label.LetterCount).Select(label.PlaceOf)
            .Any(letter => letter.Width > 0 && letter.Transformed(ToPixels(label)).Overlaps(other));
    }

    /// <summary>
    /// The element's area in pixels, like <see cref="Label.Ink"/>. For signs in the world, it doesn't depend on where the player stands.
    /// </summary>
    static Rect Area(this Element element) =>
        new Rect(0, 0, element.Bounds.Width, element.Bounds.Height).Transformed(ToPixels(element));

    static Matrix3x2 ToPixels(Element element) => element.ToCanvas * Matrix3x2.CreateScale(element.Canvas?.PixelsPerUnit ?? 1);

    static bool Inside(Rect inner, Rect outer) =>
        outer.Grown(Slack) is var room && room.Contains(inner.Place) && room.Contains(inner.Place + inner.Size);
}
