/*
 * Draws the round interact button and swaps its icon to suit the thing in view. SetActionImage
 * puts in an icon and lights the outline; ResetActionImage brings back the hand and puts the
 * outline out.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The round button that does whatever the thing in view is good for. Its icon tells what.</summary>
public sealed class InteractButton : Button
{
    /// <summary>
    /// The radius of 74 is half the button's 148, which makes the panel a circle.
    /// </summary>
    static readonly Finish disc = new(74, new(0, "#06243A59") { Down = 6, Softness = 12 }, new(0, "#061E2E80") { Down = 4 },
        new(0, "#FFFDF4", "#C58D49"), new(3, "#FFF7E7", "#F2D6B1"), new(9, "#0D364E", "#4696B8"), new(12, "#2C7092", "#0C2E46"));

    readonly PictureView image;
    readonly Shape outline;
    Picture startingSprite = StationUITheme.Icon("Hand");

    public InteractButton() : base(null, "Interact")
    {
        Size = new(148);
        var face = Add(new Panel(disc));
        Add(new Shape((pen, _) =>
        {
            pen.Arc(new(74), 71, 6, -9, 82, "#FFB92B", "#FFB92B");
            pen.Form([new(28, 50), new(37, 39), new(49, 30), new(62, 25), new(74, 24), new(86, 25), new(99, 30), new(111, 39), new(120, 50),
                new(104, 44), new(88, 41), new(74, 40), new(60, 41), new(44, 44)], "#FFFFFF42", "#FFFFFF08");
        }));
        // Its radius of 80 lies outside the disc's 74, so it runs around the edge.
        outline = Add(new Shape((pen, _) => pen.Ring(new(74), 80, 4, "#FFE18A", "#FFB92B")) { Active = false });
        image = Add(new PictureView(startingSprite) { Anchor = Anchor.Centre, Size = new(78) });
        Add(new KeyCap("interact") { Anchor = Anchor.Top, Pivot = new(0.5f, 0.4f) });
        Add(new ButtonFeel(this, face));
    }

    /// <summary>The thing in view has an icon of its own.</summary>
    public void SetActionImage(Picture sprite)
    {
        // Only a new icon gives the punch, so repeated calls with the same one do not shake the
        // button.
        if (image.Picture != sprite)
            this.Punch(0.04f, 0.2);
        (image.Picture, outline.Active) = (sprite, true);
    }

    /// <summary>Nothing in view.</summary>
    public void ResetActionImage() => (image.Picture, outline.Active) = (startingSprite, false);
}
