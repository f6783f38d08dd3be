using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A button with an icon and a name. It leads to a page or to a part of the goods.</summary>
public sealed class TabletTab : TabletButton
{
    readonly Row row;
    readonly Label label;
    readonly (Finish Face, TextStyle Text) plain, chosen;

    /// <param name="isLink">True for a button that has no background until it is selected.</param>
    public TabletTab(string name, PictureView picture, float iconSize, float textSize, Action clicked, bool isLink = false)
        : base(name, Clear, clicked)
    {
        (plain, chosen) = isLink
            ? ((Clear, Text(textSize, NavInk)), (PaleBlue, Text(textSize, "#0B5CB8")))
            : ((White, Text(textSize, Ink) with { Wrap = true, Lines = 2 }),
                (BlueFace, Text(textSize, Colour.White) with { Wrap = true, Lines = 2 }));
        label = new(name, plain.Text) { Grow = 1 };
        picture.Size = new(iconSize);
        row = Add(new Row { Padding = new(18, 4, isLink ? 20 : 12, 4), Gap = iconSize * 0.26f, Content = { picture, label } });
        Selected = false;
    }

    public string Text { set => label.Text = value; }
    /// <summary>Set this while the page is locked.</summary>
    public bool Faint { set => row.Opacity = value ? 0.7f : 1; }

    public bool Selected
    {
        get;
        set => (field, (Finish, label.Style)) =
            (value, !value ? plain : InHarbourShop && chosen.Face == BlueFace ? (SeaFace, chosen.Text) : chosen);
    }

    /// <summary>True while the tablet shows the boat market's shop. Then the selected tab has that shop's colour.</summary>
    public bool InHarbourShop
    {
        get;
        set
        {
            field = value;
            Selected = Selected;
        }
    }

    public override Vector2 Fit(float width) => row.Fit(width);
}
