using System.Numerics;

namespace Tollaven;

/// <summary>
/// Arranges equal products in rows, with their labels to the front (+z). The slots are numbered in the order in which they are filled, from
/// the back row to the front. The numbers are saved.
/// </summary>
public readonly struct RetailGrid
{
    const float GapAcross = 0.018f, GapDeep = 0.025f;
    const float LeastDepth = 0.065f; // metres; thinner things would fall over
    const int Most = 255;

    readonly Vector2 first, step;

    public int Columns { get; }
    public int Rows { get; }
    /// <summary>Metres from one row to the next.</summary>
    public float Depth => step.Y;
    public int Count => Columns * Rows;

    /// <summary>Both sizes are width, height and depth in metres.</summary>
    public RetailGrid(Vector3 room, Vector3 product)
    {
        Columns = Math.Max(1, (int)((room.X + GapAcross) / (product.X + GapAcross)));
        var pitch = MathF.Max(product.Z, LeastDepth) + GapDeep;
        Rows = Math.Min(Math.Max(1, (int)((room.Z + GapDeep) / pitch)), Most / Columns);
        // The columns are spread over the whole width. The rows stand close together, starting at the front edge.
        step = new(Columns > 1 ? (room.X - product.X) / (Columns - 1) : 0, pitch);
        first = new(-step.X * (Columns - 1) / 2, (room.Z - product.Z) / 2 - pitch * (Rows - 1));
    }

    public Vector3 Position(int slot) => new(first.X + step.X * (slot % Columns), 0, first.Y + step.Y * (slot / Columns));
}
