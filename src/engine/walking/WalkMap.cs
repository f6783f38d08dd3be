using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// Where people can walk: a grid over flat floors with obstacles on them. After a change, only the cells around it are updated.
/// </summary>
public sealed partial class WalkMap
{
    public const float Cell = 0.25f; // metres
    public const float Step = 0.35f; // height of the highest step that people climb
    const float Widest = 1; // metres; free space around a cell is only measured up to this distance
    const int Reach = (int)(Widest / Cell);
    const float Slack = 0.05f; // metres of tolerance, because nobody stands exactly in the middle of a cell

    /// <summary>A floor or an obstacle. To move it, remove it and add a new one.</summary>
    public sealed class Piece
    {
        internal readonly WalkMap map;
        internal readonly bool isFloor;
        internal readonly int area;
        internal readonly Vector3 middle;
        internal readonly Vector2 half, along; // along: the direction of its own x axis
        internal readonly Cells cells;

        internal Piece(WalkMap map, Vector3 middle, Vector2 size, float yaw, bool isFloor, int area)
        {
            this.map = map;
            this.middle = middle;
            this.isFloor = isFloor;
            this.area = area;
            half = size / 2;
            var right = Geometry.Turn(yaw).Right();
            along = new(right.X, right.Z);
            var reach = new Vector2(
                MathF.Abs(along.X) * half.X + MathF.Abs(along.Y) * half.Y,
                MathF.Abs(along.Y) * half.X + MathF.Abs(along.X) * half.Y);
            cells = map.Around(new(middle.X, middle.Z), reach);
        }

        public void Remove() => map.Remove(this);

        /// <summary>The distance from a point to this piece. 0 if the point is inside.</summary>
        internal float Distance(Vector2 point)
        {
            var from = point - new Vector2(middle.X, middle.Z);
            var x = MathF.Abs(Vector2.Dot(from, along)) - half.X;
            var z = MathF.Abs(from.Y * along.X - from.X * along.Y) - half.Y;
            return x <= 0 && z <= 0 ? 0 : new Vector2(MathF.Max(x, 0), MathF.Max(z, 0)).Length();
        }
    }

    /// <summary>A rectangle of cells, including those at X1 and Z1.</summary>
    internal readonly record struct Cells(int X0, int Z0, int X1, int Z1)
    {
        public Cells Grown(int by) => new(X0 - by, Z0 - by, X1 + by, Z1 + by);
        public Cells Within(int width, int depth) =>
            new(Math.Max(X0, 0), Math.Max(Z0, 0), Math.Min(X1, width - 1), Math.Min(Z1, depth - 1));
        public Cells Common(Cells other) =>
            new(Math.Max(X0, other.X0), Math.Max(Z0, other.Z0), Math.Min(X1, other.X1), Math.Min(Z1, other.Z1));
        public bool IsEmpty => X0 > X1 || Z0 > Z1;
    }

    readonly Vector2 corner;
    readonly int width, depth;
    readonly float[] heights; // NaN where there is no floor
    readonly byte[] areas;
    readonly byte[] freeSpace; // centimetres to the next obstacle or edge
    readonly List<Piece> pieces = [];
    readonly List<Cells> changes = [];
    public List<Presence> People { get; } = [];
    int applied; // how many of the changes are already in the grid

    /// <summary>Creates a map for a part of the world. The Y of both corners is the world's z.</summary>
    public WalkMap(Vector2 least, Vector2 most)
    {
        corner = least;
        width = (int)MathF.Ceiling((most.X - least.X) / Cell);
        depth = (int)MathF.Ceiling((most.Y - least.Y) / Cell);
        heights = new float[width * depth];
        areas = new byte[width * depth];
        freeSpace = new byte[width * depth];
        Array.Fill(heights, float.NaN);
    }

    /// <summary>Goes up with every change.</summary>
    public int Version => changes.Count;

    /// <summary>Adds a flat floor at the height of its middle. Where floors overlap, people walk on the highest.</summary>
    public Piece AddFloor(Vector3 middle, Vector2 size, int area = 0) => Add(new(this, middle, size, 0, true, area));

    /// <summary>Adds a rectangle that nobody can walk through.</summary>
    public Piece AddObstacle(Vector3 middle, Vector2 size, float yaw = 0) => Add(new(this, middle, size, yaw, false, 0));

    Piece Add(Piece piece)
    {
        pieces.Add(piece);
        changes.Add(piece.cells);
        return piece;
    }

    void Remove(Piece piece)
    {
        if (pieces.Remove(piece))
            changes.Add(piece.cells);
    }

    /// <summary>True if anything near this straight line has changed since the given version.</summary>
    internal bool Touches(Vector3 from, Vector3 to, int version)
    {
        var middle = (from + to) / 2;
        var way = Around(new(middle.X, middle.Z), new(MathF.Abs(to.X - from.X) / 2, MathF.Abs(to.Z - from.Z) / 2)).Grown(2);
        for (var i = version; i < changes.Count; i++)
        {
            if (!changes[i].Common(way).IsEmpty)
                return true;
        }
        return false;
    }

    Cells Around(Vector2 middle, Vector2 reach)
    {
        var (least, most) = ((middle - reach - corner) / Cell, (middle + reach - corner) / Cell);
        return new((int)MathF.Floor(least.X), (int)MathF.Floor(least.Y), (int)MathF.Floor(most.X), (int)MathF.Floor(most.Y));
    }

    int CellAt(Vector3 point)
    {
        var x = (int)MathF.Floor((point.X - corner.X) / Cell);
        var z = (int)MathF.Floor((point.Z - corner.Y) / Cell);
        return x < 0 || z < 0 || x >= width || z >= depth ? -1 : z * width + x;
    }

    Vector2 Middle(int x, int z) => corner + new Vector2(x + 0.5f, z + 0.5f) * Cell;

    Vector3 Middle(int cell)
    {
        var middle = Middle(cell % width, cell / width);
        return new(middle.X, heights[cell], middle.Y);
    }

    // updating the grid

    void Refresh()
    {
        if (applied == changes.Count)
            return;
        // After many changes, such as when a scene was built, updating the whole grid once is faster.
        if (changes.Count - applied > 20)
            UpdateCells(new(0, 0, width - 1, depth - 1));
        else
        {
            for (var i = applied; i < changes.Count; i++)
                UpdateCells(changes[i].Within(width, depth));
        }
        applied = changes.Count;
    }

    void UpdateCells(Cells changed)
    {
        foreach (var (x, z) in Each(changed))
            (heights[z * width + x], areas[z * width + x]) = (float.NaN, 0);
        foreach (var piece in pieces)
        {
            if (!piece.isFloor)
                continue;
            foreach (var (x, z) in Each(changed.Common(piece.cells)))
            {
                var cell = z * width + x;
                if (!(heights[cell] >= piece.middle.Y) && piece.Distance(Middle(x, z)) == 0)
                    (heights[cell], areas[cell]) = (piece.middle.Y, (byte)piece.area);
            }
        }

        var touched = changed.Grown(Reach + 1).Within(width, depth);
        foreach (var (x, z) in Each(touched))
            freeSpace[z * width + x] = (byte)(float.IsNaN(heights[z * width + x]) ? 0 : Widest * 100);
        foreach (var piece in pieces)
        {
            if (piece.isFloor)
                continue;
            foreach (var (x, z) in Each(touched.Common(piece.cells.Grown(Reach))))
                Narrow(z * width + x, piece.Distance(Middle(x, z)));
        }
        foreach (var (x, z) in Each(touched.Grown(Reach).Within(width, depth)))
        {
            if (IsEdge(x, z))
                NarrowAround(x, z, touched);
        }
    }

    void Narrow(int cell, float room) => freeSpace[cell] = Math.Min(freeSpace[cell], (byte)(MathF.Min(room, Widest) * 100));

    /// <summary>True if people can't step from this cell to one of its neighbours.</summary>
    bool IsEdge(int x, int z)
    {
        var height = heights[z * width + x];
        return x > 0 && !AreLevel(height, heights[z * width + x - 1]) || x < width - 1 && !AreLevel(height, heights[z * width + x + 1]) ||
            z > 0 && !AreLevel(height, heights[(z - 1) * width + x]) || z < depth - 1 && !AreLevel(height, heights[(z + 1) * width + x]);
    }

    static bool AreLevel(float one, float other) => MathF.Abs(one - other) <= Step || float.IsNaN(one) && float.IsNaN(other);

    /// <summary>Makes people keep their distance from a cell that they can't step onto.</summary>
    void NarrowAround(int x, int z, Cells touched)
    {
        var height = heights[z * width + x];
        foreach (var (nearX, nearZ) in Each(touched.Common(new Cells(x, z, x, z).Grown(Reach))))
        {
            var near = nearZ * width + nearX;
            if (AreLevel(height, heights[near]))
                continue;
            var away = new Vector2(MathF.Abs(nearX - x) - 0.5f, MathF.Abs(nearZ - z) - 0.5f) * Cell;
            Narrow(near, Vector2.Max(away, Vector2.Zero).Length());
        }
    }

    static CellWalk Each(Cells cells) => new(cells);

    struct CellWalk(Cells cells)
    {
        int x = cells.X0 - 1, z = cells.Z0;

        public readonly (int X, int Z) Current => (x, z);
        public readonly CellWalk GetEnumerator() => this;

        public bool MoveNext()
        {
            if (++x > cells.X1)
                (x, z) = (cells.X0, z + 1);
            return z <= cells.Z1 && x <= cells.X1;
        }
    }
}
