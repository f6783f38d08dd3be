using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// In a window with many buttons, the arrow keys walk from one to the next. The one they are at has a ring and answers Return.
/// </summary>
public sealed class KeyWalk(Canvas window) : Component
{
    static readonly (string Key, string Other, Vector2 Way)[] ways =
        [("Left", "A", -Vector2.UnitX), ("Right", "D", Vector2.UnitX), ("Up", "W", -Vector2.UnitY), ("Down", "S", Vector2.UnitY)];

    const float Gap = 5, Width = 5;

    Shape? ring;
    Button? at;

    protected override void Update()
    {
        if (OnboardingModalScope.Top?.Node != window)
            return;
        foreach (var (key, other, way) in ways)
        {
            if ((App.Input.WasPressed(key) || App.Input.WasPressed(other)) && Next(way) is { } next)
                Go(next);
        }
        if (at.Alive() is not { IsVisible: true } || App.Input.LastDevice == Device.Mouse)
            at = null;
        if (at != null && App.Input.WasPressed("interact"))
            at.Click();
    }

    /// <summary>Right behind the layout, so that it follows a list that moves.</summary>
    protected override void AfterLayout()
    {
        ring ??= window.Add(new Shape((pen, size) => pen.Frame(new(0, 0, size.X, size.Y), 26, Width, "#1184FF")));
        ring.Active = at != null;
        if (at == null)
            return;
        var place = at.OnScreen;
        ring.PutAt(place.Centre);
        ring.Size = place.Size / window.PixelsPerUnit + new Vector2(2 * (Gap + Width));
    }

    /// <summary>The nearest in this direction; what lies aside counts as farther away.</summary>
    Button? Next(Vector2 way)
    {
        var from = at?.OnScreen.Centre ?? App.Size / 2 - way;
        Button? best = null;
        var least = float.MaxValue;
        foreach (var button in Buttons(window))
        {
            var by = button.OnScreen.Centre - from;
            var (along, aside) = (Vector2.Dot(by, way), MathF.Abs(by.X * way.Y + by.Y * way.X));
            if (button != at && along > 4 && aside < along * 3 && along + 2 * aside < least)
                (best, least) = (button, along + 2 * aside);
        }
        return best;
    }

    void Go(Button next)
    {
        at = next;
        for (Node? node = next; node != null; node = node.Parent)
        {
            if (node is Scroll list)
                list.Show(next);
        }
    }

    static IEnumerable<Button> Buttons(Node branch) => branch.Children.Where(child => child.IsActive)
        .SelectMany(child => child is Button button ? button.IsVisible && button.CanBeUsed ? [button] : [] : Buttons(child));
}
