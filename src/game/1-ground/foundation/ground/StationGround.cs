using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Says where customers and staff may walk at the station.</summary>
public static class StationGround
{
    /// <summary>Two opposite corners of the area that people can walk on, seen from above.</summary>
    public static readonly Vector2 Least = new(-70, -86), Most = new(80, 62);

    const int StaffOnly = 1;

    /// <summary>Customers stay off the lawn, and out of areas such as the one behind the register.</summary>
    public static readonly Gait Customers = new(0.35f, ~(1u << StaffOnly));
    public static readonly Gait Staff = new(0.35f);

    /// <summary>
    /// Keeps customers out of an area. Where floors overlap, the highest one counts, so this one is a millimetre above the normal floor.
    /// </summary>
    public static void CloseToCustomers(this WalkMap map, Box area) =>
        map.AddFloor(area.Centre with { Y = area.Most.Y + 0.001f }, new(area.Size.X, area.Size.Z), StaffOnly);
}
