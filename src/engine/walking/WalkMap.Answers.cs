using System.Numerics;

namespace Tollaven.Engine;

public sealed partial class WalkMap
{
    const float NearWallCost = 0.4f; // cells close to a wall cost this share more
    const float CrowdedCost = 6; // cells where somebody is standing cost this many times as much
    const float Clearance = 0.2f; // metres that a straight line must keep free on both sides of the walker
    const float EndCells = 3; // cells at each end of a straight line that don't need this clearance

    /// <summary>Groups of connected cells, for one gait. No path leads from one region to another.</summary>
    sealed class Regions
    {
        public int version = -1;
        public required int[] of;
        public readonly List<int> mergedInto = []; // for each region; one that wasn't merged has its own number

        public int At(int cell)
        {
            var region = of[cell];
            while (mergedInto[region] != region)
                region = mergedInto[region] = mergedInto[mergedInto[region]];
            return region;
        }
    }

    readonly Dictionary<Gait, Regions> regions = [];
    readonly PriorityQueue<int, float> open = new();
    readonly List<int> chain = [];
    float[] costs = [];
    int[] before = [], visited = [], crowded = [];
    int search, avoided;

    /// <summary>The height of the floor at a point, or null if there is none.</summary>
    public float? HeightAt(Vector3 point)
    {
        Refresh();
        return CellAt(point) is var cell and >= 0 && !float.IsNaN(heights[cell]) ? heights[cell] : null;
    }

    public bool IsFree(Vector3 point, Gait gait)
    {
        Refresh();
        return IsFree(CellAt(point), gait);
    }

    bool IsFree(int cell, Gait gait) =>
        cell >= 0 && freeSpace[cell] * 0.01f >= gait.Radius - Slack && freeSpace[cell] > 0 && (gait.Areas >> areas[cell] & 1) != 0;

    /// <summary>Finds the nearest free point. If the given point is free, it is the result.</summary>
    public bool Nearest(Vector3 point, Gait gait, float reach, out Vector3 found)
    {
        Refresh();
        return Nearest(point, gait, reach, null, 0, out found);
    }

    bool Nearest(Vector3 point, Gait gait, float reach, Regions? regions, int region, out Vector3 found)
    {
        var own = CellAt(point);
        if (IsFree(own, gait) && (regions == null || regions.At(own) == region))
        {
            found = point.Flat(heights[own]);
            return true;
        }
        found = default;
        var nearest = reach * reach;
        var here = new Vector2(point.X, point.Z);
        var (x, z) = ((int)MathF.Floor((point.X - corner.X) / Cell), (int)MathF.Floor((point.Z - corner.Y) / Cell));
        // Searches ring by ring, until the next ring can't contain a nearer point.
        for (var ring = 1; (ring - 1) * Cell * (ring - 1) * Cell <= nearest; ring++)
        {
            for (var side = -ring; side <= ring; side++)
            {
                Try(x + side, z - ring, ref found);
                Try(x + side, z + ring, ref found);
                Try(x - ring, z + side, ref found);
                Try(x + ring, z + side, ref found);
            }
        }
        return nearest < reach * reach;

        void Try(int atX, int atZ, ref Vector3 found)
        {
            if (atX < 0 || atZ < 0 || atX >= width || atZ >= depth)
                return;
            var cell = atZ * width + atX;
            if (!IsFree(cell, gait) || regions != null && regions.At(cell) != region)
                return;
            // The nearest point in the cell, slightly inside its edge.
            var middle = Middle(atX, atZ);
            var place = Vector2.Clamp(here, middle - new Vector2(Cell * 0.45f), middle + new Vector2(Cell * 0.45f));
            var distance = Vector2.DistanceSquared(place, here);
            if (distance >= nearest)
                return;
            nearest = distance;
            found = new(place.X, heights[cell], place.Y);
        }
    }

    /// <summary>True if a straight line is free. Otherwise, <paramref name="end"/> is where it stops.</summary>
    public bool Straight(Vector3 from, Vector3 to, Gait gait, out Vector3 end)
    {
        Refresh();
        return IsLineFree(from, to, gait, out end);
    }

    bool IsLineFree(Vector3 from, Vector3 to, Gait gait, out Vector3 end, bool roomy = false)
    {
        end = from;
        var cell = CellAt(from);
        if (!IsFree(cell, gait))
            return false;
        var start = (new Vector2(from.X, from.Z) - corner) / Cell;
        var way = (new Vector2(to.X, to.Z) - corner) / Cell - start;
        var (x, z) = ((int)MathF.Floor(start.X), (int)MathF.Floor(start.Y));
        var (stepX, stepZ) = (way.X < 0 ? -1 : 1, way.Y < 0 ? -1 : 1);
        // The shares of the line at which it enters the next column and row of cells, and the share that it needs to cross one.
        var (perX, perZ) = (1 / MathF.Max(MathF.Abs(way.X), 1e-9f), 1 / MathF.Max(MathF.Abs(way.Y), 1e-9f));
        var nextX = (way.X < 0 ? start.X - x : x + 1 - start.X) * perX;
        var nextZ = (way.Y < 0 ? start.Y - z : z + 1 - start.Y) * perZ;
        var ends = roomy ? EndCells / way.Length() : 1;
        while (MathF.Min(nextX, nextZ) < 1)
        {
            var share = MathF.Min(nextX, nextZ);
            if (nextX < nextZ)
                (x, nextX) = (x + stepX, nextX + perX);
            else
                (z, nextZ) = (z + stepZ, nextZ + perZ);
            var next = x < 0 || z < 0 || x >= width || z >= depth ? -1 : z * width + x;
            if (!IsFree(next, gait) || MathF.Abs(heights[next] - heights[cell]) > Step || avoided != 0 && crowded[next] == avoided
                || share > ends && share < 1 - ends && freeSpace[next] * 0.01f < gait.Radius + Clearance)
            {
                end = Vector3.Lerp(from, to, MathF.Max(share - 0.02f * MathF.Min(perX, perZ), 0)).Flat(heights[cell]);
                return false;
            }
            cell = next;
        }
        end = to.Flat(heights[cell]);
        return true;
    }

    /// <summary>Finds a path and puts its corners into the list. The goal is the last one. The starting point isn't included.</summary>
    public Route Path(Vector3 from, Vector3 to, Gait gait, List<Vector3> corners) => Path(from, to, gait, corners, null);

    /// <param name="around">If given, the path avoids people who stand still, except this one, who is looking for the path.</param>
    internal Route Path(Vector3 from, Vector3 to, Gait gait, List<Vector3> corners, Presence? around)
    {
        Refresh();
        corners.Clear();
        if (!Nearest(from, gait, 2, null, 0, out var start))
            return Route.None;
        if (around == null && IsLineFree(start, to, gait, out var goal, roomy: true))
        {
            if (start != from.Flat(start.Y))
                corners.Add(start);
            corners.Add(goal);
            return Route.Complete;
        }
        var regions = RegionsOf(gait);
        if (!Nearest(to, gait, 20, regions, regions.At(CellAt(start)), out goal))
            return Route.None;
        if (!Search(CellAt(start), CellAt(goal), gait, around))
            return Route.None;
        if (start != from.Flat(start.Y))
            corners.Add(start);
        // Straight lines mustn't lead through the people whom the path avoids.
        avoided = around != null ? search : 0;
        Straighten(start, goal, gait, corners);
        avoided = 0;
        return Geometry.FlatDistance(goal, to) <= gait.Radius ? Route.Complete : Route.Partial;
    }

    bool Search(int start, int goal, Gait gait, Presence? around)
    {
        if (costs.Length == 0)
        {
            costs = new float[width * depth];
            before = new int[width * depth];
            visited = new int[width * depth];
            crowded = new int[width * depth];
        }
        search++;
        if (around != null)
            MarkStanding(around);
        open.Clear();
        Visit(start, start, 0);
        while (open.TryDequeue(out var cell, out var total))
        {
            if (cell == goal)
                return true;
            if (total > costs[cell] + Guess(cell) + 1e-3f)
                continue; // a shorter way to this cell has been found since
            var (x, z) = (cell % width, cell / width);
            for (var side = 0; side < 8; side++)
            {
                var (dx, dz) = (Sides[side].X, Sides[side].Z);
                if (x + dx < 0 || z + dz < 0 || x + dx >= width || z + dz >= depth)
                    continue;
                var next = cell + dz * width + dx;
                if (!Leads(cell, next) || dx != 0 && dz != 0 && (!Leads(cell, cell + dx) || !Leads(cell, cell + dz * width)))
                    continue;
                var effort = dx != 0 && dz != 0 ? 1.4142f : 1;
                if (freeSpace[next] * 0.01f < gait.Radius + 0.25f)
                    effort *= 1 + NearWallCost;
                if (around != null && crowded[next] == search)
                    effort *= CrowdedCost;
                var cost = costs[cell] + effort;
                if (visited[next] != search || cost < costs[next] - 1e-4f)
                    Visit(next, cell, cost);
            }
        }
        return false;

        bool Leads(int here, int there) => IsFree(there, gait) && MathF.Abs(heights[there] - heights[here]) <= Step;

        void Visit(int cell, int last, float cost)
        {
            (costs[cell], before[cell], visited[cell]) = (cost, last, search);
            open.Enqueue(cell, cost + Guess(cell));
        }

        float Guess(int cell)
        {
            var (x, z) = (Math.Abs(cell % width - goal % width), Math.Abs(cell / width - goal / width));
            return Math.Max(x, z) + 0.4142f * Math.Min(x, z);
        }
    }

    static readonly (int X, int Z)[] Sides = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];

    /// <summary>Turns the chain of cells into as few straight lines as possible, like a string that is pulled tight.</summary>
    void Straighten(Vector3 start, Vector3 goal, Gait gait, List<Vector3> corners)
    {
        chain.Clear();
        for (var cell = CellAt(goal); cell != before[cell]; cell = before[cell])
            chain.Add(cell);
        var here = start;
        for (var i = chain.Count - 1; i > 0; i--)
        {
            if (IsLineFree(here, i == 1 ? goal : Middle(chain[i - 1]), gait, out _, roomy: true))
                continue;
            here = Middle(chain[i]);
            corners.Add(here);
        }
        corners.Add(goal);
    }

    void MarkStanding(Presence around)
    {
        foreach (var other in People)
        {
            if (other == around || other.Velocity.LengthSquared() > 0.04f)
                continue;
            var near = other.Radius + around.Radius;
            var place = new Vector2(other.Place.X, other.Place.Z);
            foreach (var (x, z) in Each(Around(place, new(near)).Within(width, depth)))
            {
                if (Vector2.DistanceSquared(Middle(x, z), place) < near * near)
                    crowded[z * width + x] = search;
            }
        }
    }

    /// <summary>Numbers the regions, row by row. Regions that turn out to be connected are merged.</summary>
    Regions RegionsOf(Gait gait)
    {
        if (!regions.TryGetValue(gait, out var known))
            regions[gait] = known = new() { of = new int[width * depth] };
        if (known.version == Version)
            return known;
        known.version = Version;
        var (of, mergedInto) = (known.of, known.mergedInto);
        mergedInto.Clear();
        mergedInto.Add(0);
        for (var cell = 0; cell < of.Length; cell++)
        {
            of[cell] = 0;
            if (!IsFree(cell, gait))
                continue;
            if (cell % width > 0 && of[cell - 1] != 0 && AreLevel(heights[cell], heights[cell - 1]))
                of[cell] = of[cell - 1];
            else
            {
                of[cell] = mergedInto.Count;
                mergedInto.Add(mergedInto.Count);
            }
            if (cell >= width && of[cell - width] != 0 && mergedInto[of[cell]] != mergedInto[of[cell - width]]
                && AreLevel(heights[cell], heights[cell - width]))
                mergedInto[known.At(cell)] = known.At(cell - width);
        }
        return known;
    }
}
