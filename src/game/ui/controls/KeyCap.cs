using Tollaven.Engine;

namespace Tollaven;

/// <summary>A little picture of the key or gamepad button for something. It goes on a touch screen, and when it does nothing.</summary>
public sealed class KeyCap : Row
{
    static readonly Finish finish =
        new(6, new(0, "#04101A") { Down = 2 }, new(0, "#9BCBDC", "#174253"), new(1.5f, "#2C5A70", "#12384F"));

    readonly Label name;
    readonly string onKeyboard, onGamepad;

    public KeyCap(string action) : base("Key")
    {
        (Height, Padding) = (23, new(8, 1, 8, 2));
        var keys = Game.App.Input.Keys.TryGetValue(action, out var bound) ? bound : [action];
        onKeyboard = keys[0] switch { "Escape" => "Esc", "Return" => "Enter", "Backspace" => "Bksp", "Delete" => "Del", var key => key };
        onGamepad = keys.FirstOrDefault(key => key.StartsWith(Input.Pad, StringComparison.Ordinal))?[Input.Pad.Length..] ?? onKeyboard;
        Add(new Panel(finish) { Floats = true });
        name = Add(new Label(onKeyboard, StationUITheme.Hud(16, StationUITheme.Cream)) { Verbatim = true });
        Add(new EachFrame(Show));
    }

    /// <summary>Its key works whatever window is open.</summary>
    public bool Anywhere { get; init; }

    /// <summary>Over the upper left corner of its button.</summary>
    public static KeyCap AtCorner(string action) => new(action) { Anchor = Anchor.TopLeft, Pivot = new(0.35f) };

    void Show()
    {
        name.Text = App.Input.LastDevice == Device.Gamepad ? onGamepad : onKeyboard;
        Opacity = App.Input.LastDevice == Device.Touch || !(Anywhere || ButtonKey.Reach(this)) ? 0 : 1;
        // As large in every window as on the HUD.
        var onHud = App.Size / StationUITheme.HudSize;
        if (Canvas is { IsInWorld: false } canvas)
            Zoom = MathF.Min(onHud.X, onHud.Y) / canvas.PixelsPerUnit;
    }
}
