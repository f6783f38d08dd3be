using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Finds things, controls and texts by name.</summary>
public static class Sight
{
    /// <summary>Finds the nearest thing with this name, or a spot of the site plan. Ignores case.</summary>
    public static Vector3 PlaceOf(this Visitor visitor, string name)
    {
        var things = Below(Place.Current!.Scene).Where(node => node is not Element && node.IsActive).ToList();
        var from = visitor.Player.Feet;
        var plan = SitePlan.Read(visitor.App.Assets);
        if (plan.Names.FirstOrDefault(id => Same(id, name) && plan.HasSpot(id)) is { } spot && things.All(node => !Same(node.Name, name)))
            return plan.Spot(spot).Place;
        // Prefers the exact spelling, because "shelf 0" is a cabinet and "Shelf 0" is its lowest board.
        var found = things.Where(node => Same(node.Name, name))
            .MinBy(node => (node.Name != name, Vector3.Distance(node.WorldPosition, from)));
        return found != null ? MiddleOf(found) : throw Unknown(name, plan.Names.Concat(things.Select(node => node.Name)));
    }

    /// <summary>The centre of everything visible on a thing.</summary>
    public static Vector3 MiddleOf(Node thing) => thing.SeenBounds() is { IsEmpty: false } seen ? seen.Centre : thing.WorldPosition;

    /// <summary>Finds where to click for a control, by its name or by a text on it.</summary>
    public static Vector2 ButtonAt(this Visitor visitor, string name)
    {
        visitor.App.Interface.LayoutNow();
        var elements = Shown(visitor).ToList();
        var found = elements.FindLast(element => element is Control && Same(element.Name, name))
            ?? elements.FindLast(element => element is Label label && Same(Plain(label.Text), name));
        if (found == null)
            throw Unknown(name,
                elements.Where(each => each is Control).Select(each => each.Name).Concat(visitor.Texts()).Where(each => each != ""));
        var place = found.OnScreen.Centre;
        // Texts belong to the control that they are on. If a list has scrolled a control out of sight, something else is there.
        return visitor.App.Interface.At(place) is [var top, ..]
            && (top == found || top.IsPartOf(found) || top is Control && found.IsPartOf(top))
            ? place
            : throw new PlayException($"\"{name}\" can't be clicked.", $"Something covers it at {place}.");
    }

    /// <summary>Returns all texts on the screen, from back to front.</summary>
    public static IEnumerable<string> Texts(this Visitor visitor)
    {
        visitor.App.Interface.LayoutNow();
        return Shown(visitor).OfType<Label>().Select(label => Plain(label.Text)).Where(text => text != "");
    }

    static IEnumerable<Element> Shown(Visitor visitor) =>
        visitor.App.Interface.Canvases.Where(canvas => canvas is { IsActive: true, IsInWorld: false }).OrderBy(canvas => canvas.Level)
            .SelectMany(canvas => Below(canvas)).OfType<Element>().Where(element => element.IsVisible).Distinct();

    public static IEnumerable<Node> Below(this Node node) => node.Children.SelectMany(child => Below(child).Prepend(child));

    /// <summary>Removes tags such as "&lt;b&gt;".</summary>
    static string Plain(string text) => System.Text.RegularExpressions.Regex.Replace(text, "<[^>]*>", "").Trim();

    public static bool Same(string a, string b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);

    public static PlayException Unknown(string name, IEnumerable<string> known)
    {
        var nearest = known.Distinct().OrderBy(each => Spelling.Difference(each.ToLowerInvariant(), name.ToLowerInvariant())).Take(5);
        return new($"Nothing is called \"{name}\".", $"Perhaps: {string.Join(", ", nearest)}");
    }
}
