using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The other loading screen: velvet curtains, and in front of them a sign with a crown, three lucky chips and the bar.</summary>
public sealed class CasinoReturnTransitionView : CasinoTransitionLook
{
    static readonly Colour
        Teal = new(0.065f, 0.25f, 0.22f), Gold = new(0.96f, 0.68f, 0.24f), Cream = new(1, 0.94f, 0.76f), Red = new(0.72f, 0.13f, 0.18f);

    readonly Element backdrop, leftCurtain, rightCurtain, card, crown, mask, shine, fill;
    readonly CasinoTransitionFlair flair, marquee;
    readonly Element[] chips;
    readonly Label percent;
    float shownProgress, elapsed, reveal, completedAt = -1;

    public CasinoReturnTransitionView(bool exit) : base("Casino curtain")
    {
        Verbatim = true;
        backdrop = Add(new Panel(new(0, new Coat(-2, Teal)), "Emerald spotlight"));
        flair = backdrop.Add(new CasinoTransitionFlair("Golden rays and lucky stars"));
        leftCurtain = Add(new CasinoTransitionVelvet { Anchor = new(0, 0, 0.5f, 1) });
        rightCurtain = Add(new CasinoTransitionVelvet { Anchor = new(0.5f, 0, 1, 1) });
        card = Plate(this, new(0.19f, 0.1f, 0.81f, 0.9f), Cream, Gold, 36);
        Plate(card, new(0.02f, 0.025f, 0.98f, 0.975f), Cream, new(0.91f, 0.73f, 0.4f), 28);
        crown = Chip(0.5f, 0.21f, 166, Teal)
            .Add(new CasinoTransitionCrown { Anchor = At(0.5f, 0.46f), Pivot = new(0.5f), Size = new(124, 96) });

        var ribbon = Plate(card, new(-0.035f, 0.335f, 1.035f, 0.555f), Red, Gold, 24);
        marquee = ribbon.Add(new CasinoTransitionFlair("Chasing marquee bulbs") { Marquee = true });
        Words(ribbon, exit ? "SEE YOU SOON!" : "DAVOD URUZER", new(0.04f, 0.12f, 0.96f, 0.88f), 74, Cream);
        mask = ribbon.Add(new Element("Ribbon shine mask") { Anchor = new(0.02f, 0.1f, 0.98f, 0.9f), Clips = true });
        shine = mask.Add(new Panel(new(0, new Coat(0, new Colour(1, 0.95f, 0.72f, 0.12f))), "Soft gold light sweep"));
        shine.Anchor = new(0, -0.3f, 0, 1.3f);
        shine.Pivot = new(0.5f);
        shine.Width = 96;
        shine.Angle = 18;

        Words(card, "GOOD FOOD. GOOD LUCK!", new(0.08f, 0.585f, 0.92f, 0.655f), 24, Teal);
        (string Number, Colour Colour)[] lucky = [("7", Red), ("21", Teal), ("0", new(0.24f, 0.57f, 0.4f))];
        chips = [.. lucky.Select((chip, i) => Chip(0.38f + 0.12f * i, 0.735f, 62, chip.Colour))];
        foreach (var (chip, (number, _)) in chips.Zip(lucky))
            Words(chip, number, new(0, 0, 1, 1), 28, Cream);
        fill = Plate(Plate(card, new(0.12f, 0.829f, 0.8f, 0.865f), Teal, Teal, 12), new(0, 0, 0.025f, 1), Gold, Gold, 10);
        percent = Words(card, "0%", new(0.81f, 0.81f, 0.92f, 0.88f), 23, Teal);
        Words(card, exit ? "Back to your station..." : "Opening the doors...", new(0.06f, 0.888f, 0.94f, 0.955f), 22, Teal);
    }

    public override bool IsComplete => shownProgress >= 1;
    public override float RevealTime => 0.55f;

    static Anchor At(float x, float y) => new(x, y, x, y);

    static RoulettePanel Plate(Element parent, Anchor anchor, Colour face, Colour border, float radius) =>
        parent.Add(new RoulettePanel(face) { Anchor = anchor, Border = border, Radius = radius });

    static Label Words(Element parent, string text, Anchor anchor, float size, Colour colour)
    {
        var style = new TextStyle(StationUITheme.TitleFont, size) { Colour = colour, LeastSize = 0.48f * size };
        return parent.Add(new Label(text, style) { Anchor = anchor, Margin = new(8, 1) });
    }

    Shape Chip(float x, float y, float size, Colour face) =>
        card.Add(new Shape((pen, room) => DrawChip(pen, room, face)) { Anchor = At(x, y), Pivot = new(0.5f), Size = new(size) });

    static void DrawChip(Pen pen, Vector2 size, Colour face)
    {
        var centre = size / 2;
        var radius = size.X / 2 - 3;
        var mark = Gold.Mix(Colour.White, 0.45f);
        pen.Disc(centre, radius, Gold, Gold);
        pen.Disc(centre, radius - 1.5f, face, face);
        for (var angle = 0; angle < 360; angle += 45)
        {
            Vector2 Corner(float aside, float far) => centre + far * Vector2.TransformNormal(Vector2.UnitX,
                Matrix3x2.CreateRotation((angle + aside) * Geometry.Degrees));
            pen.Form([Corner(-6, radius - 2), Corner(6, radius - 2), Corner(6, 0.76f * radius), Corner(-6, 0.76f * radius)], mark, mark);
        }
    }

    public override void Reveal(float value) => reveal = Math.Clamp(value, 0, 1);

    public override void Tick(float delta)
    {
        elapsed += delta;
        var step = MathF.Min(delta, 0.05f);
        shownProgress = Target >= 1
            ? Geometry.Towards(shownProgress, 1, 2.5f * step)
            : Geometry.Lerp(shownProgress, Target, Geometry.CatchUp(5, step));
        fill.Anchor = new(0, 0, MathF.Max(shownProgress, 0.025f), 1);
        percent.Show($"{(IsComplete ? 100 : Math.Min((int)(shownProgress * 100), 99))}%");
        if (shownProgress >= 0.999f && completedAt < 0)
            completedAt = elapsed;
        Animate();
    }

    void Animate()
    {
        float Since(float start, float seconds) => Math.Clamp((elapsed - start) / seconds, 0, 1);
        static float Hump(float share) => MathF.Sin(MathF.PI * share);

        var (entrance, gone) = (Since(0, 0.65f), Geometry.Smooth(reveal));
        var left = entrance - 1;
        card.Zoom = (0.78f + 0.22f * (1 + 2.2f * left * left * left + 1.2f * left * left)) * (1 - 0.12f * gone);
        card.Position = new(0, -55 * gone - 65 * left, 0);
        card.Opacity = (1 - gone) * Since(0, 0.22f);
        backdrop.Opacity = 1 - gone;
        rightCurtain.Position = new((0.28f * gone + 0.24f * Geometry.Smooth(entrance)) * Bounds.Width, 0, 0);
        leftCurtain.Position = -rightCurtain.Position;

        var crowned = Since(0.12f, 0.6f);
        (crown.Zoom, crown.Angle) = (0.35f + 0.65f * crowned + 0.2f * Hump(crowned), 12 * Hump(crowned) - 2 * MathF.Sin(1.8f * elapsed));
        shine.Position = new((mask.Bounds.Width + 300) * (0.3f * elapsed % 1) - 150, 0, 0);
        var hop = completedAt < 0 ? 0 : 22 * Hump(Since(completedAt, 0.65f));
        for (var i = 0; i < chips.Length; i++)
        {
            var come = Since(0.2f + 0.12f * i, 0.5f);
            chips[i].Zoom = 0.05f + 0.95f * Geometry.Smooth(come);
            chips[i].Position = new(0, 40 * (1 - come) - hop - 16 * Hump(come) - 4 * MathF.Sin(3 * elapsed - 0.8f * i), 0);
            chips[i].Angle = (come - 1) * (i - 1) * 35 - 5 * MathF.Sin(2 * elapsed + i);
        }
        var completion = completedAt < 0 ? -1 : elapsed - completedAt;
        flair.Animate(elapsed, completion);
        marquee.Animate(elapsed, completion);
    }
}
