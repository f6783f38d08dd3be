using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The layout on the felt. It is drawn from the bounds of the areas that take the bets. The area under the mouse and the winning areas
/// light up.
/// </summary>
public sealed class RoulettePrint : Canvas
{
    public const float FeltHeight = 1.082f;

    const float Millimetres = 1000;

    static readonly Colour pearl = "#FFF1DC", red = "#E2383C", black = "#20255E", green = "#22AE58", felt = "#0C857C";
    static readonly Rect whole = RouletteBets.Areas.Select(area => area.Bounds).Aggregate((all, each) => all.With(each));

    readonly Shape highlights, aim;
    RouletteBets.Area[] glowing = [];

    public RoulettePrint() : base("Print")
    {
        Verbatim = true;
        Lay(this, BoardPoint(whole.Centre, FeltHeight), whole.Size);
        Add(new Shape((pen, _) =>
        {
            foreach (var area in RouletteBets.Areas)
            {
                pen.Box(PlaceOf(area), 0, area.IsRed ? red : area.IsBlack ? black : area.Id == 0 ? green : felt);
                pen.Frame(PlaceOf(area).Grown(2.5f), 2, 5, pearl);
            }
        }));
        highlights = Add(new Shape(DrawHighlights, "Winning table areas"));
        aim = Add(new Shape(DrawAim, "Aim"));
        foreach (var area in RouletteBets.Areas)
        {
            var (place, size) = (PlaceOf(area), area.IsStraight ? 62 : area.Id < RouletteBets.FirstDozen ? 44 : 50);
            Add(new Label(area.ShortLabel, TableStyle.Words(size, pearl))).Put(place.X, place.Y, place.Width, place.Height);
        }
        Add(new EachFrame(() => highlights.Opacity = glowing.Length == 0 ? 0 : 0.7f + 0.3f * (float)Math.Sin(6 * App.Real.Now)));
    }

    /// <summary>Converts a point of the layout to the table's coordinates.</summary>
    public static Vector3 BoardPoint(Vector2 onBoard, float height) => new(-onBoard.X, height, -onBoard.Y);

    /// <summary>The area where the next click would place a chip, or null.</summary>
    public RouletteBets.Area? Aimed
    {
        get;
        set
        {
            if (field != value)
                aim.Redraw();
            field = value;
        }
    }

    public void Highlight(IEnumerable<RouletteBets.Area> areas)
    {
        glowing = [.. areas];
        highlights.Redraw();
    }

    /// <summary>Returns the area under this pixel of the window, or null.</summary>
    public RouletteBets.Area? AreaAt(Vector2 pixel)
    {
        var ray = App.Look.Camera.RayAt(pixel);
        var distance = (WorldPosition.Y - ray.From.Y) / ray.Direction.Y;
        var point = Parent!.ToLocal(ray.At(distance));
        return distance > 0 ? RouletteBets.At(-point.X, -point.Z) : null;
    }

    /// <summary>Makes the ring of numbers for the wheel. Each number is next to its pocket, on the outside.</summary>
    public static Canvas WheelNumbers(Node[] pockets)
    {
        const float Radius = 356, Wide = 0.8f;
        var style = TableStyle.Words(39, pearl);
        var ring = new Canvas("Numbers") { Verbatim = true };
        Lay(ring, new(0, 0.048f, 0), new(Wide));
        foreach (var (number, pocket) in pockets.Index())
        {
            var way = new Vector2(-pocket.Position.X, pocket.Position.Z);
            var spoke = ring.Add(new Element { Angle = MathF.Atan2(way.X, -way.Y) / Geometry.Degrees });
            spoke.Add(new Label($"{number}", style) { Anchor = Anchor.Centre, Offset = new(0, -Radius), Size = new(60, 56) });
        }
        return ring;
    }

    /// <summary>Lays a canvas flat on the table, readable from the player's side.</summary>
    static void Lay(Canvas sheet, Vector3 place, Vector2 metres)
    {
        (sheet.UnitsPerMetre, sheet.Size) = (Millimetres, metres * Millimetres);
        (sheet.Position, sheet.Rotation) = (place, Geometry.Turn(0, -90));
    }

    static Rect PlaceOf(RouletteBets.Area area) =>
        new Rect(area.Bounds.X - whole.X, whole.Bottom - area.Bounds.Bottom, area.Bounds.Width, area.Bounds.Height)
            .Transformed(Matrix3x2.CreateScale(Millimetres));

    void DrawHighlights(Pen pen, Vector2 size)
    {
        foreach (var area in glowing)
        {
            pen.Box(PlaceOf(area), 0, new Colour(1, 0.82f, 0.3f, 0.45f));
            pen.Frame(PlaceOf(area).Grown(8), 10, 16, TableStyle.Gold);
        }
    }

    void DrawAim(Pen pen, Vector2 size)
    {
        if (Aimed == null)
            return;
        pen.Box(PlaceOf(Aimed), 0, Colour.White.Fade(0.2f));
        pen.Frame(PlaceOf(Aimed).Grown(6), 8, 12, Colour.White);
    }
}
