using System.Numerics;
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
        (this.button, this.action) = (button, action);
        if (!shown)
            return;
        button.Add(below
            ? new KeyCap(action) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0.25f) }
            : new KeyCap(action) { Anchor = Anchor.TopLeft, Pivot = new(0.35f, 0.35f) });
    }

    protected override void Update()
    {
        if (!App.Input.WasPressed(action) || !button.IsVisible || !button.CanBeUsed || !Reach(Node))
            return;
        button.Get<ButtonFeel>()?.Dip();
        button.Click();
    }

    /// <summary>Keys reach nothing behind an open window or a cover, and while the player counts money they are all for that.</summary>
    public static bool Reach(Node node) =>
        (OnboardingModalScope.Top?.Node ?? CheckoutPaymentScreens.Instance?.Open) is { } front ? node.IsPartOf(front) : !OnboardingModalScope.AnyModalOpen;
}

/// <summary>A little picture of the key that does something. Fingers on a screen need none, and it goes when the key does nothing.</summary>
public sealed class KeyCap : Row
{
    static readonly Finish finish =
        new(6, new(0, "#04101A") { Down = 2 }, new(0, "#9BCBDC", "#174253"), new(1.5f, "#2C5A70", "#12384F"));

    public KeyCap(string action) : base("Key")
    {
        (Height, Padding) = (23, new(8, 1, 8, 2));
        Add(new Panel(finish) { Floats = true });
        var key = Game.App.Input.Keys.TryGetValue(action, out var keys) ? keys[0] : action;
        Add(new Label(key switch { "Escape" => "Esc", "Return" => "Enter", _ => key }, StationUITheme.Hud(16, StationUITheme.Cream)) { Verbatim = true });
        Add(new Watcher(this));
    }

    sealed class Watcher(KeyCap cap) : Component
    {
        protected override void Update()
        {
            cap.Opacity = App.Input.LastDevice == Device.Touch || !ButtonKey.Reach(cap) ? 0 : 1;
            // As large in every window as on the HUD.
            var onHud = App.Size / StationUITheme.HudSize;
            if (cap.Canvas is { IsInWorld: false } canvas)
                cap.Scale = new(new Vector2(MathF.Min(onHud.X, onHud.Y) / canvas.PixelsPerUnit), 1);
        }
    }
}
