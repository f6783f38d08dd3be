using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a key press a button and shows which one.</summary>
public sealed class ButtonKey : Component
{
    readonly Button button;
    readonly string action;
    readonly KeyCap cap;

    public ButtonKey(Button button, string action, KeyCap? cap = null)
    {
        (this.button, this.action) = (button, action);
        this.cap = cap ?? new KeyCap { Anchor = Anchor.TopLeft, Pivot = new(0.35f, 0.35f) };
        this.cap.Active = false;
        if (this.cap.Parent == null)
            button.Add(this.cap);
    }

    protected override void Update()
    {
        cap.Active = App.Input.LastDevice is Device.Mouse or Device.Keys;
        if (cap.Active)
            cap.ShowKeyOf(action);
        if (App.Input.WasPressed(action) && button.IsVisible && IsInFront)
            button.Click();
    }

    /// <summary>Behind an open window no key reaches anything.</summary>
    bool IsInFront => OnboardingModalScope.Top is not { } top || Node.IsPartOf(top.Node);
}

/// <summary>A little picture of a key.</summary>
public sealed class KeyCap : Row
{
    static readonly Finish finish = new(6, new Coat(0, "#04101A") { Down = 2 }, new Coat(0, "#9BCBDC", "#174253"), new Coat(1.5f, "#2C5A70", "#12384F"));

    readonly Label label = new("", new(StationUITheme.HudFont, 14));
    string shown = "";

    public KeyCap(string key = "") : base("Key")
    {
        (Height, Padding) = (24, new(8, 2, 8, 2));
        Add(new Panel(finish) { Floats = true });
        Add(label);
        label.Text = key;
    }

    public void ShowKeyOf(string action)
    {
        if (shown == action)
            return;
        shown = action;
        var key = Game.App.Input.Keys.TryGetValue(action, out var keys) ? keys[0] : action;
        label.Text = key switch { "Escape" => "Esc", "Return" => "Enter", "MouseRight" => "RMB", _ => key };
    }
}
