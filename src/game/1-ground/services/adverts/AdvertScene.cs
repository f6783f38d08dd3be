/*
 * Draws a shop advert in layers and animates it each frame. The constructor adds the layers from
 * back to front, with the visitors before the near sea, so its waves cover those who are low in
 * the water. The Draw methods paint the shapes, while Move works out the positions, angles and
 * zoom from the summed time alone, not from the previous frame's values.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>An animated picture of a shop on the quay: its product swings in the window, the sea rolls, and its customers arrive.</summary>
sealed class AdvertScene : Element
{
    const int Visitors = 4, Crests = 15, Stripes = 9;
    const float Crest = 90, Quay = 330, Apart = 150;

    static readonly Rect window = new(110, 120, 270, 185);

    readonly Advert advert;
    readonly PictureView product;
    readonly PictureView[] visitors;
    readonly Shape farSea, nearSea;
    readonly Element clouds;
    float time;

    public AdvertScene(Advert advert) : base(advert.Shop)
    {
        this.advert = advert;
        var sky = Add(new Sunburst(advert.Top, advert.Foot, 30));
        clouds = sky.Add(new Shape(DrawClouds)).Put(0, 0, 1100, 200);
        farSea = sky.Add(new Shape((pen, size) => DrawSea(pen, size, "#5CCFC9"))).Put(-Crest, Quay - 50, Crest * Crests, 260);
        sky.Add(new Shape(DrawShop));
        product = sky.Add(Show(advert.Picture)).Put(window.X + 55, window.Y + 16, 160, 160);
        visitors = [.. Enumerable.Range(0, Visitors).Select(_ => sky.Add(Show(advert.Visitor)).Put(0, 0, 130, 130))];
        nearSea = sky.Add(new Shape((pen, size) => DrawSea(pen, size, "#2FA9C6"))).Put(-Crest, Quay + 45, Crest * Crests, 200);
        Add(new EachFrame(Move));
    }

    static PictureView Show(string picture) => new(Game.App.Assets.Picture(picture)) { Sizing = Sizing.Visible };

    void Move()
    {
        time += Game.App.Real.Delta;
        product.Angle = 9 * MathF.Sin(time * 3);
        product.Zoom = Ease.BackOut.At(MathF.Min(time / 0.6f, 1));
        clouds.Position = new(time * 9, 0, 0);
        // The crests are equal and one Crest apart, so the jump back from 90 to 0, about every 4.1
        // seconds here, goes unnoticed. The sea starts one Crest too far left, so moving right
        // opens no gap.
        farSea.Position = new(time * 22 % Crest, 0, 0);
        nearSea.Position = new(-(time * 40 % Crest), 4 * MathF.Sin(time * 2), 0);
        for (var i = 0; i < visitors.Length; i++)
        {
            var beat = time * 4 + i * 1.3f;
            // When hopping, visitor 0 goes from 1100 to 520 in 580 / 240, about 2.4 seconds, and
            // visitor 3 stops at 880 after about 3.3. When leaping, the cosine tilts a visitor one
            // way as it rises, levels it at the top and tilts it the other way as it falls.
            var (x, y, angle) = advert.Motion switch
            {
                // The visitors stop at their places in the queue.
                VisitorMove.Hopping => (MathF.Max(1100 + i * 190 - time * 240, 520 + i * Apart * 0.8f),
                    Quay - 122 - 26 * MathF.Abs(MathF.Sin(beat)), 0),
                VisitorMove.Sailing => (1300 - i * 1.7f * Apart - time * 90, Quay - 42 + 6 * MathF.Sin(beat / 2), 7 * MathF.Cos(beat / 2)),
                _ => (620 + i * Apart - time * 40, Quay + 20 - 150 * MathF.Sin(beat / 2), 50 * MathF.Cos(beat / 2)),
            };
            (visitors[i].Position, visitors[i].Angle) = (new(x, y, 0), angle);
        }
    }

    static void DrawClouds(Pen pen, Vector2 size)
    {
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(600, 60), (860, 120)])
        {
            pen.Box(new(x, y, 170, 44), 22, Colour.White);
            pen.Disc(new(x + 70, y + 6), 34, Colour.White, Colour.White);
        }
    }

    static void DrawSea(Pen pen, Vector2 size, Colour colour)
    {
        // Discs of radius 70 stand 90 apart, so neighbours meet about 16 below their tops. The box
        // starts lower, at 40, and fills the water without flattening the crests.
        for (var i = 0; i < Crests; i++)
            pen.Disc(new((i + 0.5f) * Crest, 70), 70, colour, colour);
        pen.Box(new(0, 40, size.X, size.Y - 40), 0, colour);
    }

    void DrawShop(Pen pen, Vector2 size)
    {
        // Hopping visitors need ground all the way; otherwise the quay ends at 580 and leaves open
        // sea.
        pen.Box(new(0, Quay, advert.Motion == VisitorMove.Hopping ? size.X : 580, 120), 0, "#F3E8D2", "#B98A5C");
        pen.Box(new(80, 50, 440, Quay - 50), 0, "#FFFAF0", "#E8D0AA");
        pen.Form([new(55, 56), new(120, 12), new(480, 12), new(545, 56)], "#F2604A", "#C7402F");
        pen.Box(window.Grown(8), 16, "#233A5E");
        pen.Box(window, 10, "#FFF3CF", "#FFD98A");
        pen.Box(new(410, 150, 84, Quay - 150), 8, "#22A7A6", "#147A85");
        pen.Disc(new(452, 196), 24, "#FFF3CF", "#FFD98A");
        pen.Disc(new(424, 250), 6, "#FFBE3D", "#E4922A");
        for (var i = 0; i < Stripes; i++)
            pen.Box(new(66 + i * 52, 62, 52, 62), 20, i % 2 == 0 ? advert.Foot : Colour.White);
    }
}
