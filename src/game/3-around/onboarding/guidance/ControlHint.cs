using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows how to look around or how to walk, for the device in use: mouse and keys, gamepad or touch screen.</summary>
public sealed class ControlHint : Element
{
    const float KeySize = 84, KeyStep = 94;
    static readonly Vector2 middle = new(210, 205);
    static readonly Colour gold = "#FFDC63", deepGold = "#F3A517", paper = "#FFFFFF", shadedPaper = "#FFEAC0", ink = "#4B2713";

    readonly bool looks;
    readonly Element desktop, gamepad, touch;
    readonly List<Element> swinging = [];
    readonly List<(string Key, StationUISurface Face, Label Letter)> keys = [];

    public ControlHint(bool looks) : base(looks ? "Look hint" : "Walk hint")
    {
        this.looks = looks;
        Active = false;
        Size = new(420, 360);
        Anchor = new(looks ? 0.75f : 0.25f, 0.48f);
        Pivot = new(0.5f);
        Add(new StationUISurface(Style.Dark, 36)).Put(0, 36, 420, 324);
        Add(new StationUISurface(Style.Header)).Put(30, 0, 360, 76);
        Add(new Label(Title, StationUITheme.TextOn(Style.Header))).Put(48, 6, 324, 60);

        desktop = Add(new Element("Mouse and keys"));
        if (looks)
        {
            desktop.Add(new Shape(DrawArrows));
            swinging.Add(desktop.Add(new Shape(DrawMouse)));
        }
        else
        {
            foreach (var (key, x, y) in (ReadOnlySpan<(string, int, int)>)[("W", 0, -1), ("A", -1, 0), ("S", 0, 0), ("D", 1, 0)])
                AddKey(key, middle + new Vector2(x * KeyStep - KeySize / 2, y * KeyStep + 5));
        }

        gamepad = Add(new Element("Gamepad"));
        gamepad.Add(new Shape(DrawArrows));
        gamepad.Add(new Shape(DrawStickWell));
        var stick = gamepad.Add(new Element("Stick"));
        stick.Add(new Shape((pen, _) => pen.Disc(middle, 48, paper, shadedPaper)));
        Letter(stick, looks ? "R" : "L", middle - new Vector2(KeySize / 2));
        swinging.Add(stick);

        touch = Add(new Element("Finger"));
        touch.Add(new Shape(DrawArrows));
        if (!looks)
            touch.Add(new Shape(DrawStickWell)); // on a touch screen, the player walks with a stick, too
        swinging.Add(touch.Add(new PictureView(Game.App.Assets.Picture("helper/PointingHand"))).Put(170, 170, 140, 140));
    }

    public string Title => looks ? "LOOK AROUND" : "WALK AROUND";

    void AddKey(string key, Vector2 place) => keys.Add((key,
        desktop.Add(new StationUISurface(Style.Tab, 22)).Put(place.X, place.Y, KeySize, KeySize),
        Letter(desktop, key, place)));

    static Label Letter(Element parent, string letter, Vector2 place) =>
        parent.Add(new Label(letter, StationUITheme.Text(TextRole.Action, size: 42)) { Verbatim = true })
            .Put(place.X, place.Y - 2, KeySize, KeySize);

    static void DrawArrows(Pen pen, Vector2 size)
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            pen.Box(new(middle.X + side * 122 - 20, middle.Y - 13, 40, 26), 3, gold, deepGold);
            pen.Form([middle + side * new Vector2(136, -33), middle + side * new Vector2(176, 0), middle + side * new Vector2(136, 33)],
                gold, deepGold);
        }
    }

    static void DrawStickWell(Pen pen, Vector2 size) => pen.Disc(middle, 78, "#08222E", "#367684");

    static void DrawMouse(Pen pen, Vector2 size)
    {
        var shell = new Rect(middle.X - 58, middle.Y - 86, 116, 172);
        pen.Box(shell.Grown(4), 60, ink);
        pen.Box(shell, 56, paper, shadedPaper);
        pen.Line([new(middle.X, shell.Y), new(middle.X, middle.Y - 14)], 4, ink);
        pen.Line([new(shell.X, middle.Y - 14), new(shell.Right, middle.Y - 14)], 4, ink);
        pen.Box(new(middle.X - 10, shell.Y + 20, 20, 38), 10, StationUITheme.Teal);
    }

    /// <summary>Fits the hint to the device in use. Call this in every frame that shows the hint, beginning with the first.</summary>
    public void Show()
    {
        var device = App.Input.LastDevice;
        desktop.Active = device is Device.Mouse or Device.Keys;
        gamepad.Active = device == Device.Gamepad;
        touch.Active = device == Device.Touch;
        foreach (var part in swinging)
            part.Position = new(30 * MathF.Sin((float)(4 * Clock.Now % Math.Tau)), 0, 0);

        // The keys light up in turn until the player walks. Then each one lights up while it is pressed.
        var turn = App.Input.Move == default ? (int)(Clock.Now / 0.6) % 4 : -1;
        for (var i = 0; i < keys.Count; i++)
        {
            var (key, face, letter) = keys[i];
            face.Finish = StationUITheme.Finish(i == turn || App.Input.IsHeld(key) ? Style.Selected : Style.Tab, 22);
            letter.Text = App.Input.KeyName(key);
        }
    }
}
