using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where people can walk at the station. Floors and furniture enter themselves when they wake.</summary>
public static class StationGround
{
    static readonly Vector2 Least = new(-70, -80), Most = new(80, 62);

    public static WalkMap Map { get; private set; } = null!;

    const int StaffOnly = 1;

    /// <summary>Whoever is no staff keeps out from behind the counters, and off the lawn.</summary>
    public static readonly Gait Customers = new(0.35f, ~(1u << StaffOnly));

    public static void Reset() => Map = new(Least, Most);

    /// <summary>The highest floor counts, so this one lies a hair above the other.</summary>
    public static void CloseToCustomers(Box area) =>
        Map.AddFloor(area.Centre with { Y = area.Most.Y + 0.001f }, new(area.Size.X, area.Size.Z), StaffOnly);
}
