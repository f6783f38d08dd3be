using System.Numerics;

namespace Tollaven;

/// <summary>
/// Neat rows of equal products, with the label to the front (+z). Places are numbered as they are filled: the back row first. The
/// numbers are saved.
/// </summary>
public readonly struct RetailGrid
{
    const float GapAcross = 0.018f, GapDeep = 0.025f;
    const float LeastDepth = 0.065f; // thinner things would fall over
    const int Most = 255;

    readonly Vector2 first, step;

    public int Columns { get; }
    public int Rows { get; }
    /// <summary>From one row to the next.</summary>
    public float Depth => step.Y;
    public int Count => Columns * Rows;

    /// <summary>For a room and a product of these sizes: across, high, deep.</summary>
    public RetailGrid(Vector3 room, Vector3 product)
    {
        Columns = Math.Max(1, (int)((room.X + GapAcross) / (product.X + GapAcross)));
        var pitch = MathF.Max(product.Z, LeastDepth) + GapDeep;
        Rows = Math.Min(Math.Max(1, (int)((room.Z + GapDeep) / pitch)), Most / Columns);
        // The columns spread over the whole width; the rows close up behind the front edge.
        step = new(Columns > 1 ? (room.X - product.X) / (Columns - 1) : 0, pitch);
        first = new(-step.X * (Columns - 1) / 2, (room.Z - product.Z) / 2 - pitch * (Rows - 1));
    }

    public Vector3 Position(int slot) => new(first.X + step.X * (slot % Columns), 0, first.Y + step.Y * (slot / Columns));
}
