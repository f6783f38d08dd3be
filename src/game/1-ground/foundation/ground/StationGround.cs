using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Who may walk where at the station.</summary>
public static class StationGround
{
    /// <summary>The corners of what people walk on, seen from above.</summary>
    public static readonly Vector2 Least = new(-70, -86), Most = new(80, 62);

    const int StaffOnly = 1;

    /// <summary>Whoever is no staff keeps out from behind the counters, and off the lawn.</summary>
    public static readonly Gait Customers = new(0.35f, ~(1u << StaffOnly));
    public static readonly Gait Staff = new(0.35f);

    /// <summary>The highest floor counts, so this one lies a hair above the other.</summary>
    public static void CloseToCustomers(this WalkMap map, Box area) =>
        map.AddFloor(area.Centre with { Y = area.Most.Y + 0.001f }, new(area.Size.X, area.Size.Z), StaffOnly);
}
