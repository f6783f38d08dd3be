using System.Numerics;
using Tollaven.Engine;
using static Tollaven.Furnitures;

namespace Tollaven;

/// <summary>
/// The floor of a shop. Its cabinets stand in rows along the walls. Rows are divided into units, and wide cabinets take several.
/// </summary>
public sealed class StoreSlots(Box space, params StoreSlots.Group[] groups) : SpotArea(AreaTypes.Market, space)
{
    /// <summary>One row of units.</summary>
    /// <param name="Start">The middle of the first unit, on the floor and on the line that the cabinets' backs touch.</param>
    /// <param name="Along">The offset from one unit to the next.</param>
    public sealed record Group(Vector3 Start, Vector3 Along, float Yaw, int Units, FurnitureTypes[] Types)
    {
        const float ProbeDepth = 0.3f;
        const float Squeeze = 0.06f; // metres by which a piece may be wider than its units

        public int UnitsFor(float width) => Math.Max(1, (int)MathF.Ceiling((width - Squeeze) / Along.Length()));

        /// <summary>A unit is taken if a piece stands on this point.</summary>
        public Vector3 Probe(int unit) => Start + Along * unit + Geometry.Turn(Yaw).Forward() * ProbeDepth;

        public Spot SpotAt(int first, Vector3 size) =>
            new(Start + Along * (first + (UnitsFor(size.X) - 1) / 2f) + Geometry.Turn(Yaw).Forward() * (size.Z / 2), Yaw);
    }

    static readonly Dictionary<FurnitureTypes, float> widths = [];

    /// <summary>Taken units by row. Only valid while <see cref="Room"/> counts.</summary>
    readonly bool[][] taken = [.. groups.Select(row => new bool[row.Units])];

    public override int Slots => groups.Sum(row => row.Units);
    public override int FreeSlots => Room(FurnitureTypes.Shelf2, []);

    protected override float OnSpotDistance => 0.2f;
    protected override float Margin => 0.3f;

    protected override bool Belongs(Furniture piece) => space.Contains(piece.Spot.Place.Flat(space.Centre.Y));

    protected override IEnumerable<Spot> Spots(Furniture piece)
    {
        foreach (var row in groups.Where(row => row.Types.Contains(piece.type)))
        {
            for (var first = 0; first + row.UnitsFor(piece.Size.X) <= row.Units; first++)
                yield return row.SpotAt(first, piece.Size);
        }
    }

    /// <summary>True if all units that the piece would cover are free.</summary>
    protected override bool Free(Furniture piece, Spot spot, List<Furniture> others)
    {
        foreach (var row in groups.Where(row => row.Yaw == spot.Yaw))
        {
            for (var unit = 0; unit < row.Units; unit++)
            {
                var probe = row.Probe(unit);
                if (Geometry.FlatDistance(probe, spot.Place) < piece.Size.X / 2 && IsCovered(probe, others))
                    return false;
            }
        }
        return true;
    }

    static bool IsCovered(Vector3 probe, List<Furniture> pieces)
    {
        foreach (var piece in pieces)
        {
            if (piece.Contains(probe))
                return true;
        }
        return false;
    }

    /// <summary>How many more pieces of a type fit in after the reserved ones have been placed.</summary>
    public int Room(FurnitureTypes type, Dictionary<FurnitureTypes, int> reserved)
    {
        var standing = Standing();
        for (var row = 0; row < groups.Length; row++)
        {
            for (var unit = 0; unit < taken[row].Length; unit++)
                taken[row][unit] = IsCovered(groups[row].Probe(unit), standing);
        }
        // Wide pieces come first. Otherwise, narrow ones could take the only gap for a wide one, whose units would then be sold again.
        Reserve(reserved, wide: true);
        Reserve(reserved, wide: false);
        var room = 0;
        while (Take(type))
            room++;
        return room;
    }

    void Reserve(Dictionary<FurnitureTypes, int> pieces, bool wide)
    {
        foreach (var (type, count) in pieces)
        {
            var isWide = groups[0].UnitsFor(Width(type)) > 1;
            if (isWide != wide)
                continue;
            for (var i = 0; i < count; i++)
                Take(type);
        }
    }

    /// <summary>Takes the first gap in which a piece of this type fits. Returns false if there is none.</summary>
    bool Take(FurnitureTypes type)
    {
        for (var row = 0; row < groups.Length; row++)
        {
            if (Array.IndexOf(groups[row].Types, type) < 0)
                continue;
            var units = groups[row].UnitsFor(Width(type));
            for (var first = 0; first + units <= taken[row].Length; first++)
            {
                var run = taken[row].AsSpan(first, units);
                if (run.Contains(true))
                    continue;
                run.Fill(true);
                return true;
            }
        }
        return false;
    }

    static float Width(FurnitureTypes type) => widths.TryGetValue(type, out var width) ? width : widths[type] = Make(type).Size.X;
}
