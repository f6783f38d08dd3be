using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a key press a button and shows which one, unless the button itself says so.</summary>
public sealed class ButtonKey : Component
{
    readonly Button button;
    readonly string action;

    /// <summary>The key stands over the button's upper left corner, or below it where that is taken.</summary>
    public ButtonKey(Button button, string action, bool below = false, bool shown = true)
    {
        this.button = button;
        this.action = action;
        if (!shown)
            return;
        button.Add(below
            ? new KeyCap(action) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0.25f) }
            : KeyCap.AtCorner(action));
    }

    protected override void Update()
    {
        if (!App.Input.WasPressed(action) || !button.IsVisible || !button.CanBeUsed || !Reach(Node))
            return;
        button.Get<ButtonFeel>()?.Dip();
        button.Click();
    }

    /// <summary>Finds the screen on which the player counts money, if he does.</summary>
    public static Func<Element?> Counting { get; set; } = static () => null;

    /// <summary>Keys reach nothing behind an open window or a cover, and while the player counts money they are all for that.</summary>
    public static bool Reach(Node node) =>
        (OnboardingModalScope.Top?.Node ?? Counting()) is { } front
            ? node.IsPartOf(front)
            : !OnboardingModalScope.AnyModalOpen;
}
