using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The interact button on the HUD. Its icon shows what the player can do with the thing they aim at, and its rim shows the progress of a
/// long press.
/// </summary>
public sealed class InteractDisc : Button
{
    static readonly Finish disc = new(74, new(0, "#06243A59") { Down = 6, Softness = 12 }, new(0, "#061E2E80") { Down = 4 },
        new(0, "#FFFDF4", "#C58D49"), new(3, "#FFF7E7", "#F2D6B1"), new(9, "#0D364E", "#4696B8"), new(12, "#2C7092", "#0C2E46"));
    static readonly Colour gold = "#FFB92B";

    readonly PictureView image;
    readonly Shape rim, light;
    string shownImage = InteractButton.StartingSprite;
    float shownProgress;

    public InteractDisc() : base(null, "Interact")
    {
        Size = new(148);
        var face = Add(new Panel(disc));
        Add(new Shape(Shine));
        rim = Add(new Shape((pen, _) =>
        {
            if (shownProgress > 0)
                pen.Arc(new(74), 71, 6, 0, 360 * shownProgress, "#8CF321", "#0DA600");
            else
                pen.Arc(new(74), 71, 6, -9, 82, gold, gold);
        }));
        light = Add(new Shape((pen, _) => pen.Ring(new(74), 80, 4, "#FFE18A", gold)) { Active = false });
        image = Add(new PictureView(StationUITheme.Icon(shownImage)) { Anchor = Anchor.Centre, Size = new(78) });
        Add(new KeyCap("interact") { Anchor = Anchor.Top, Pivot = new(0.5f, 0.4f) });
        Add(new ButtonFeel(this, face, silent: true));
        Add(new EachFrame(Show));
    }

    static void Shine(Pen pen, Vector2 size) => pen.Form(
        [new(28, 50), new(37, 39), new(49, 30), new(62, 25), new(74, 24), new(86, 25), new(99, 30), new(111, 39), new(120, 50),
            new(104, 44), new(88, 41), new(74, 40), new(60, 41), new(44, 44)], "#FFFFFF42", "#FFFFFF08");

    protected override void Pressed(Pointer pointer)
    {
        base.Pressed(pointer);
        The.InteractButton.Press(pointer.Id);
    }

    protected override void Released(Pointer pointer, bool over, bool lost)
    {
        base.Released(pointer, over, lost);
        The.InteractButton.Release(pointer.Id);
    }

    void Show()
    {
        var button = The.InteractButton;
        light.Active = button.IsLit;
        if (shownImage != button.Image)
        {
            shownImage = button.Image;
            image.Picture = StationUITheme.Icon(shownImage);
            image.Tween("pop", 0.2, t => image.Zoom = 1 + 0.12f * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear);
        }
        if (shownProgress == button.Progress)
            return;
        shownProgress = button.Progress;
        rim.Redraw();
    }
}
