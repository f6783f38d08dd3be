using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Finds a place where the owner can talk to the player: close, in full view, and with no wall or counter between them.</summary>
public sealed class CasinoMeetingPlace(Box marketFloor)
{
    public const float MeetingDistance = 2.45f, MeetingHeightTolerance = 0.65f;
    const float Margin = 0.15f; // metres; the owner may stop this far from the chosen place
    const float Chest = 1.45f, Waist = 0.95f;

    static readonly float[] radii = [2.05f, 1.65f], angles = [0, 30, -30, 60, -60, 100, -100, 140, -140, 180];

    public bool AreTogether(CasinoHostActor host, Vector3 feet) =>
        HasMeetingAccess(host.Node.WorldPosition, feet, host) && HasMeetingSight(host.Head.WorldPosition, host);

    /// <summary>Finds a place next to the player, if possible on the side from which the owner comes.</summary>
    public Vector3? FindMeetingPoint(CasinoHostActor host, Vector3 feet)
    {
        var from = host.Node.WorldPosition;
        foreach (var radius in radii)
        {
            foreach (var angle in angles)
            {
                var wanted = feet + Geometry.Turn((from - feet).Yaw() + angle).Forward() * radius;
                if (CasinoIntroRoute.GroundNear(wanted, 0.65f) is { } point && WithinMeetingRange(point, feet, Margin)
                    && CasinoIntroRoute.CanStand(point) && HasMeetingAccess(point, feet, host)
                    && CasinoIntroRoute.CompletePath(from, point))
                    return point;
            }
        }
        return null;
    }

    public bool HasMeetingAccess(Vector3 position, Vector3 feet, CasinoHostActor host) =>
        WithinMeetingRange(position, feet) && IsInsideMarket(position) == IsInsideMarket(feet)
        && CasinoIntroRoute.SharesMeetingSpace(position, feet)
        && HasMeetingSight(position + Vector3.UnitY * Chest, host) && HasMeetingSight(position + Vector3.UnitY * Waist, host);

    static bool WithinMeetingRange(Vector3 position, Vector3 feet, float margin = 0) =>
        MathF.Abs(position.Y - feet.Y) <= MeetingHeightTolerance && Geometry.FlatDistance(position, feet) < MeetingDistance - margin;

    static bool HasMeetingSight(Vector3 point, CasinoHostActor host) =>
        CasinoIntroRoute.HasClearSight(The.Player.playerCamera.WorldPosition, point, host.Node);

    bool IsInsideMarket(Vector3 position) => marketFloor.Grown(0.03f).Contains(position.Flat(marketFloor.Centre.Y));
}
