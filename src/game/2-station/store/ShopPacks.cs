/*
 * Draws one pack's card: a coloured well with the picture and twinkling glints on one side, the
 * amount, caption and buy button on the other. The size picks the colours and the number of
 * glints, while StoreButton does the selling and follows the price.
 */
using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The card of one pack. Larger packs have richer colours and glitter more.</summary>
sealed class ShopPacks : Element
{
    /// <summary>
    /// Indexed by size, so a seventh pack of a kind would need a seventh pair.
    /// </summary>
    static readonly (Colour Top, Colour Foot)[] wells =
    [
        ("#E1F8E3", "#BDEFC0"), ("#D8F6EB", "#A8EBD2"), ("#D8F2FD", "#A9E2FA"),
        ("#E2EAFF", "#BFD0FF"), ("#F2E4FF", "#E2C4FF"), ("#FFEDC0", "#FFD873"),
    ];

    /// <summary>
    /// X and Y are the offset in the well, Z is the glint's size.
    /// </summary>
    static readonly Vector3[] glints = [new(34, 46, 34), new(194, 60, 28), new(180, 26, 18), new(22, 100, 20), new(112, 24, 22)];

    /// <param name="size">0 for the smallest pack of its kind.</param>
    public ShopPacks(string productId, int size, string amount, string caption) : base(productId)
    {
        Add(new Panel(White));
        var well = Add(new Sunburst(wells[size].Top, wells[size].Foot, 18) { Width = 226, Margin = 12 });
        well.Add(new Panel(Ground) { Scale = new(1, 0.13f, 1), Anchor = Anchor.Centre, Offset = new(0, 92), Size = new(176) });
        well.Add(new PictureView(Game.App.Assets.Picture("packs/" + productId))
        { Anchor = Anchor.Centre, Offset = new(0, 9.5f), Size = new(222, 203) });
        // Size 0 gets one glint; sizes 4 and 5 both get all five, as Take stops at the end.
        var stars = glints.Take(size + 1).Select(at => well.Add(new Glint(at.Z, Colour.White) { Offset = new(at.X, at.Y) })).ToArray();
        Add(new EachFrame(() =>
        {
            // Zoom swings between 0.5 and 1, and 2 * i keeps the glints out of step.
            for (var i = 0; i < stars.Length; i++)
                stars[i].Zoom = 0.75f + 0.25f * (float)Math.Sin(2.4 * App.Real.Now + 2 * i + size);
        }));

        Add(new Label(amount, Heavy(44, Ink, Align.Centre)) { Anchor = Anchor.Right, Offset = new(-8, -59), Size = new(216, 58) });
        Add(new Label(caption, Text(24, NavInk, Align.Centre)) { Anchor = Anchor.Right, Offset = new(-8, -12), Size = new(216, 36) });
        Add(new StoreButton(productId) { Anchor = Anchor.BottomRight, Offset = new(-14, -16), Size = new(204, 80) });
    }
}
