using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a key press a button and shows which one.</summary>
public sealed class ButtonKey : Component
{
    readonly Button button;
    readonly string action;

    /// <summary>The key stands over the button's upper left corner, or below it where that is taken.</summary>
    public ButtonKey(Button button, string action, bool below = false)
    {
        (this.button, this.action) = (button, action);
        button.Add(below
            ? new KeyCap(action) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0.25f) }
            : new KeyCap(action) { Anchor = Anchor.TopLeft, Pivot = new(0.35f, 0.35f) });
    }

    protected override void Update()
    {
        if (App.Input.WasPressed(action) && button.IsVisible && IsInFront)
            button.Click();
    }

    /// <summary>Behind an open window no key reaches anything.</summary>
    bool IsInFront => OnboardingModalScope.Top is not { } top || Node.IsPartOf(top.Node);
}

/// <summary>A little picture of the key that does something. Fingers on a screen need none.</summary>
public sealed class KeyCap : Row
{
    static readonly Finish finish =
        new(6, new(0, "#04101A") { Down = 2 }, new(0, "#9BCBDC", "#174253"), new(1.5f, "#2C5A70", "#12384F"));

    public KeyCap(string action) : base("Key")
    {
        (Height, Padding) = (23, new(8, 1, 8, 2));
        Add(new Panel(finish) { Floats = true });
        var key = Game.App.Input.Keys.TryGetValue(action, out var keys) ? keys[0] : action;
        Add(new Label(key == "Escape" ? "Esc" : key, StationUITheme.Hud(15, StationUITheme.Cream)) { Verbatim = true });
        Add(new Hider(this));
    }

    sealed class Hider(KeyCap cap) : Component
    {
        protected override void Update() => cap.Opacity = App.Input.LastDevice == Device.Touch ? 0 : 1;
    }
}
