using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The usual loading screen: the casino at night, with a bar on its red carpet that lights up five chips. Only the one for the way back
/// has texts.
/// </summary>
public sealed class CasinoEntranceView : CasinoTransitionLook
{
    public const string File = $"pictures/{Artwork}.png";

    const string Artwork = "CasinoEntrance";
    const float BarFrom = 480, BarLength = 714, BarY = 766; // in pixels of the artwork
    const float PopTime = 0.35f, LingerTime = 0.3f;

    const float Fade = 110;

    static readonly Vector2 design = new(1672, 941);
    static readonly Vector2 mustShow = new(1180, 880); // the middle of the artwork, with both signs, the bar and the texts below it
    static readonly Colour night = "#1D1350";
    static readonly Colour cream = new(1, 0.93f, 0.7f), reached = new(1, 0.86f, 0.48f), ahead = new(0.86f, 0.64f, 0.34f);
    static readonly Finish
        gold = new(12, new Coat(0, "#FFF8CE", "#F7AE26")),
        halo = new(70, new Coat(26, "#FFD770") { Softness = 26 });

    readonly Element artwork, fill, spark;
    readonly Panel[] fades = new Panel[4];
    readonly (Element Glow, PictureView Chip)[] chips = new (Element, PictureView)[5];
    readonly float[] hitAt = [-1, -1, -1, -1, -1];
    readonly Label? returnStatus;
    readonly Label[] returnPhases = [];
    float shown, elapsed;

    public CasinoEntranceView(bool exit) : base("Casino entrance")
    {
        var picture = Game.App.Assets.TryPicture(Artwork);
        if (picture == null)
            Game.Log.Error("Casino loading artwork or material is missing.");
        Add(new Panel(new(0, new Coat(0, night))));
        artwork = Add(new PictureView(picture, "Artwork") { Anchor = Anchor.Centre, Size = design, Sizing = Sizing.Stretch });
        for (var side = 0; side < fades.Length; side++)
        {
            var (across, along) = side % 2 == 0 ? (design.Y, design.X) : (design.X, design.Y);
            var way = Vector2.Transform(-Vector2.UnitY, Matrix3x2.CreateRotation(side * MathF.PI / 2));
            fades[side] = artwork.Add(new Panel(new(0, new Coat(0, night, night.Fade(0))))
            { Anchor = Anchor.Centre, Size = new(along + 2, Fade), Offset = way * (across - Fade + 2) / 2, Angle = 90 * side });
        }
        fill = artwork.Add(new Panel(gold)).Put(BarFrom, BarY - 12, 1, 24);
        spark = Around(new Shape(DrawSpark), BarFrom, BarY, new(56));
        for (var i = 0; i < chips.Length; i++)
        {
            chips[i].Glow = Around(new Panel(halo) { Opacity = 0 }, ChipX(i), BarY, new(140));
            chips[i].Chip = Around(new PictureView(CasinoChipVisuals.PictureOf(i)) { Opacity = 0 }, ChipX(i), BarY, new(78));
        }
        if (!exit)
            return;
        returnStatus = Caption("Returning to your station…", StationUITheme.TitleFont, 36, cream, 837, 682, new(830, 57));
        returnPhases =
        [
            Caption("Leaving the casino…", StationUITheme.BodyFont, 25, Colour.White, 600, 852, new(228, 72)),
            Caption("Heading back…", StationUITheme.BodyFont, 25, Colour.White, 835, 852, new(222, 72)),
            Caption("Getting ready to serve…", StationUITheme.BodyFont, 25, Colour.White, 1067, 852, new(232, 72)),
        ];
    }

    public override bool IsComplete => hitAt[^1] >= 0 && elapsed - hitAt[^1] >= LingerTime;

    static float ChipX(int index) => 512 + 163 * index;

    T Around<T>(T element, float x, float y, Vector2 size) where T : Element
    {
        artwork.Add(element).Put(x - size.X / 2, y - size.Y / 2, size.X, size.Y);
        return element;
    }

    Label Caption(string text, string font, float size, Colour colour, float x, float y, Vector2 room) =>
        Around(new Label(text, new(font, size) { Colour = colour, LeastSize = 0.55f * size, Wrap = true }), x, y, room);

    public override void Tick(float delta)
    {
        var step = MathF.Min(delta, 0.05f); // so that nothing jumps after a long frame
        elapsed += step;
        var most = Target >= 1 ? 1.5f * step : MathF.Min(0.8f * step, Geometry.CatchUp(6, step) * (Target - shown));
        shown = Geometry.Towards(shown, Target, most);

        var room = ((Element)Parent!).Bounds.Size is { X: > 0 } size ? size : design;
        // The picture fills the window. If that would cut off too much, the picture is smaller, and its edges fade into the background.
        artwork.Zoom = MathF.Min(
            MathF.Max(room.X / design.X, room.Y / design.Y), MathF.Min(room.X / mustShow.X, room.Y / mustShow.Y));
        var seen = design * artwork.Zoom;
        for (var side = 0; side < fades.Length; side++)
            fades[side].Active = side % 2 == 0 ? seen.Y < room.Y - 1 : seen.X < room.X - 1;

        fill.Width = MathF.Max(BarLength * shown, 24);
        (spark.Position, spark.Zoom) = (new(BarLength * shown, 0, 0), shown < 1 ? 1 + 0.18f * MathF.Sin(14 * elapsed) : 0);
        for (var i = 0; i < chips.Length; i++)
            Light(i);
        for (var i = 0; i < returnPhases.Length; i++)
            returnPhases[i].Tint = shown >= i / 3f ? reached : ahead;
        if (shown >= 1)
            returnStatus?.Text = "Welcome back!";
    }

    /// <summary>Shows a chip as soon as the bar reaches it. The chip pops up, hops and settles.</summary>
    void Light(int index)
    {
        if (hitAt[index] < 0 && shown >= (index == chips.Length - 1 ? 1 : (ChipX(index) - BarFrom) / BarLength))
            hitAt[index] = elapsed;
        if (hitAt[index] < 0)
            return;
        var age = MathF.Min((elapsed - hitAt[index]) / PopTime, 1);
        var (hop, (glow, chip)) = (MathF.Sin(MathF.PI * age), chips[index]);
        chip.Opacity = MathF.Min(age * 6, 1);
        chip.Zoom = 1 + 0.18f * hop;
        chip.Position = new(0, -9 * hop, 0);
        glow.Opacity = 0.8f * hop;
    }

    static void DrawSpark(Pen pen, Vector2 size) => CasinoTransitionFlair.Star(pen, size / 2, size.X / 2, 0.3f, "#FFF8DC");
}
