using Tollaven.Engine;

namespace Tollaven;

/// <summary>The parts of the HUD that are hidden while the player is at a counter, a shelf or a table.</summary>
public sealed class ClickableUIList(params Element[] clickableUIs) : Component
{
    readonly List<Element> groups = [.. clickableUIs];
    Holds? holds;

    public bool IsClosed => holds is { Any: true };

    public void AddGroup(Element group) => groups.Add(group);

    public Hold CloseClickableUIs() => (holds ??= new(held => Fade(held ? 0 : 1))).Take();

    // Invisible elements can't be pressed.
    void Fade(float opacity)
    {
        foreach (var group in groups)
            group.Opacity = opacity;
    }
}
