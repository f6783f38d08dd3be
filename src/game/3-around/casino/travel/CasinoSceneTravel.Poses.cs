using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// Finds the place where the player stands after a journey.
public sealed partial class CasinoSceneTravel
{
    const float Lift = 0.035f; // metres; lower things on the ground are not in the way
    const float Probe = 1.2f; // metres above and below the sill in which to look for the ground
    const float MostBelow = 0.65f, MostAbove = 0.4f, LeastLevel = 0.7f;

    static readonly float[] returnDistances = [2.3f, 2.65f, 1.95f], returnSides = [0, 0.55f, -0.55f];

    /// <summary>Moves the player. They look straight ahead, and the camera doesn't blend to the new view.</summary>
    static void Teleport(Spot pose)
    {
        The.Player.playerScript.PlaceAt(pose.Place, pose.Yaw);
        The.Player.lookZone.ResetForOnboarding();
        Game.App.Look.Camera.Cut();
    }

    /// <summary>Returns the first of nine places in front of the entrance with level ground and room for the player, or null.</summary>
    public static Spot? TryExteriorReturnPose(CasinoDoor? entrance, Character character)
    {
        if (entrance is not { IsExit: false })
            return null;
        var (door, physics) = (entrance.Node, entrance.App.Physics);
        var sill = entrance.Sill.Y;
        var (radius, height) = (character.Radius, character.Height);
        var (hits, inTheWay) = (new RayHit[8], new Collider[16]);
        foreach (var distance in returnDistances)
        {
            foreach (var side in returnSides)
            {
                var above = (door.WorldPosition + door.Forward * distance + door.Right * side).Flat(sill + Probe);
                foreach (var hit in hits[..physics.Ray(new(above, -Vector3.UnitY), 2 * Probe, hits, except: character.Node)])
                {
                    var feet = hit.Point;
                    if (hit.Normal.Y < LeastLevel || feet.Y < sill - MostBelow || feet.Y > sill + MostAbove)
                        continue;
                    var (low, high) = (feet.Flat(feet.Y + Lift + radius), feet.Flat(feet.Y + Lift + height - radius));
                    if (physics.InCapsule(low, high, radius, inTheWay, except: character.Node) == 0)
                        return new(feet, door.WorldRotation.Yaw());
                }
            }
        }
        return null;
    }
}
