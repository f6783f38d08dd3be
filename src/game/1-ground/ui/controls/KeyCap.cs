using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A small picture of the key for an action, or of the gamepad's button while the player uses a gamepad. It is hidden on touch screens, and
/// while the key doesn't work.
/// </summary>
public sealed class KeyCap : Row
{
    const float StressedZoom = 1.7f;
    static readonly Finish finish =
        new(6, new(0, "#04101A") { Down = 2 }, new(0, "#9BCBDC", "#174253"), new(1.5f, "#2C5A70", "#12384F"));

    /// <summary>Every make labels the four buttons differently, so the picture shows their positions.</summary>
    static readonly (string Key, Vector2 Place)[] padButtons =
        [(Input.Pad + "A", new(0, 1)), (Input.Pad + "B", new(1, 0)), ("", new(0, -1)), ("", new(-1, 0))];

    readonly Label keyName;
    readonly Shape? padButton;
    bool isStressed;

    public KeyCap(string action) : base("Key")
    {
        Height = 23;
        Padding = new(8, 1, 8, 2);
        Add(new Panel(finish) { Floats = true });
        var keys = Game.App.Input.Keys.GetValueOrDefault(action, [action]);
        Key = keys[0];
        keyName = Add(new Label(Game.App.Input.KeyName(Key), StationUITheme.Hud(16, StationUITheme.Cream)) { Verbatim = true });
        if (Array.Find(keys, key => key.StartsWith(Input.Pad, StringComparison.Ordinal)) is { } onPad)
            padButton = Add(new Shape((pen, size) => DrawPad(pen, size / 2, onPad)) { Name = onPad, Width = 12, Active = false });
        Add(new EachFrame(Show));
    }

    /// <summary>The key's position. The player's keyboard may have another letter there.</summary>
    public string Key { get; }

    /// <summary>True if the key always works, even if it belongs to no open window.</summary>
    public bool Anywhere { get; init; }

    /// <summary>Makes a cap for the upper left corner of a button.</summary>
    public static KeyCap AtCorner(string action) => new(action) { Anchor = Anchor.TopLeft, Pivot = new(0.35f) };

    /// <summary>Makes the cap large. Call this in every frame for as long as it should last.</summary>
    public void Stress() => isStressed = true;

    static void DrawPad(Pen pen, Vector2 middle, string pressed)
    {
        foreach (var (key, place) in padButtons)
        {
            Colour colour = key == pressed ? "#FFDC63" : "#6F98AA";
            pen.Disc(middle + place * 5.5f, key == pressed ? 3.8f : 2.6f, colour, colour);
        }
    }

    void Show()
    {
        keyName.Text = App.Input.KeyName(Key); // the player may switch the keyboard to another language
        keyName.Active = padButton == null || App.Input.LastDevice != Device.Gamepad;
        padButton?.Active = !keyName.Active;
        Opacity = App.Input.LastDevice == Device.Touch || !(Anywhere || ButtonKey.Reach(this)) ? 0 : 1;
        // The cap has the same size in every window as on the HUD.
        var onHud = App.Size / StationUITheme.HudSize;
        if (Canvas is { IsInWorld: false } canvas)
            Zoom = MathF.Min(onHud.X, onHud.Y) / canvas.PixelsPerUnit * (isStressed ? StressedZoom : 1);
        isStressed = false;
    }
}
