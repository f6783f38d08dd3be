/*
 * Answers questions about doors and sight for the story, from the scene as it stands at the moment
 * of the call. FindDoor takes the first live door of the wanted kind, not the nearest.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The way to the casino and out of it.</summary>
public static class CasinoIntroRoute
{
    const float DoorReach = 2.8f, Storey = 3;

    static readonly RayHit[] sightHits = new RayHit[32];

    public static CasinoDoor? FindDoor(Scene scene, bool exit) =>
        scene.InChildren<CasinoDoor>().FirstOrDefault(door => door.IsLive && door.IsExit == exit);

    /// <summary>
    /// Height is checked apart from reach, so a player more than 3 above or below is not at the
    /// door.
    /// </summary>
    public static bool AtDoor(CasinoDoor? door, Vector3 player) =>
        door != null && MathF.Abs(player.Y - door.Node.WorldPosition.Y) <= Storey && door.DistanceTo(player) <= DoorReach;

    /// <summary>Nothing lies between the two points but the player and the owner themselves.</summary>
    public static bool HasClearSight(Vector3 from, Vector3 to, Node? host)
    {
        var length = Vector3.Distance(from, to);
        // Points this close give no usable direction: dividing by a length of 0 would yield NaN.
        if (length < 0.01f)
            return true;
        var count = Game.App.Physics.Ray(new(from, (to - from) / length), length, sightHits, except: The.Player.player);
        foreach (var hit in sightHits.AsSpan(0, count))
        {
            if (host == null || !hit.Node.IsPartOf(host))
                return false;
        }
        return true;
    }
}
