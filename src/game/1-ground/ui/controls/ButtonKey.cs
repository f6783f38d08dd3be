using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a key press a button, and shows the key on it.</summary>
public sealed class ButtonKey : Component
{
    readonly Button button;
    readonly string action;

    /// <summary>
    /// The key is shown at the button's upper left corner, or below the button if that corner is needed for something else.
    /// </summary>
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

    /// <summary>Returns the screen on which the player is counting money, if there is one.</summary>
    public static Func<Element?> Counting { get; set; } = static () => null;

    /// <summary>
    /// True if keys can reach this node. Behind an open window or the loading screen they can't. While the player counts money, all keys
    /// belong to that screen.
    /// </summary>
    public static bool Reach(Node node) =>
        (OnboardingModalScope.Top?.Node ?? Counting()) is { } front
            ? node.IsPartOf(front)
            : !OnboardingModalScope.AnyModalOpen;
}
