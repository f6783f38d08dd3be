using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Lets players move through the buttons of a window with the arrow keys. The selected button has a ring, and Return presses it.
/// </summary>
public sealed class KeyWalk(Canvas window) : Component
{
    static readonly (string Key, string Other, Vector2 Way)[] directions =
        [("Left", "A", -Vector2.UnitX), ("Right", "D", Vector2.UnitX), ("Up", "W", -Vector2.UnitY), ("Down", "S", Vector2.UnitY)];

    const float Gap = 5, Width = 5;

    Shape? ring;
    Button? selected;

    protected override void Update()
    {
        if (OnboardingModalScope.Top?.Node != window)
            return;
        foreach (var (key, other, way) in directions)
        {
            if ((App.Input.WasPressed(key) || App.Input.WasPressed(other)) && Next(way) is { } next)
                Select(next);
        }
        if (selected.Alive() is not { IsVisible: true } || App.Input.LastDevice == Device.Mouse)
            selected = null;
        if (selected != null && App.Input.WasPressed("interact"))
            selected.Click();
    }

    /// <summary>Runs right after the layout, so that the ring follows a moving list.</summary>
    protected override void AfterLayout()
    {
        ring ??= window.Add(new Shape((pen, size) => pen.Frame(new(0, 0, size.X, size.Y), 26, Width, "#1184FF")));
        ring.Active = selected != null;
        if (selected == null)
            return;
        var place = selected.OnScreen;
        ring.PutAt(place.Centre);
        ring.Size = place.Size / window.PixelsPerUnit + new Vector2(2 * (Gap + Width));
    }

    /// <summary>Returns the nearest button in this direction. Distance to the side counts twice.</summary>
    Button? Next(Vector2 way)
    {
        var from = selected?.OnScreen.Centre ?? App.Size / 2 - way;
        Button? best = null;
        var least = float.MaxValue;
        foreach (var button in Buttons(window))
        {
            var by = button.OnScreen.Centre - from;
            var (along, aside) = (Vector2.Dot(by, way), MathF.Abs(by.X * way.Y + by.Y * way.X));
            if (button != selected && along > 4 && aside < along * 3 && along + 2 * aside < least)
                (best, least) = (button, along + 2 * aside);
        }
        return best;
    }

    void Select(Button next)
    {
        selected = next;
        for (Node? node = next; node != null; node = node.Parent)
        {
            if (node is Scroll list)
                list.Show(next);
        }
    }

    static IEnumerable<Button> Buttons(Node branch) => branch.Children.Where(child => child.IsActive)
        .SelectMany(child => child is Button button ? button.IsVisible && button.CanBeUsed ? [button] : [] : Buttons(child));
}
