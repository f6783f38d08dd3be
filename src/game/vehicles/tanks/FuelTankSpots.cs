using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The row of places for tanks in the fuel yard.</summary>
public static class FuelTankSpots
{
    const float Depth = -0.2106f;

    static readonly float[] Along = [-6.15f, -3.15f, -0.15f, 2.85f];

    public static Vector3 Position(Node yard, int spot, float height) => yard.ToWorld(new(Along[spot], 0, Depth)).Flat(height);
    public static Quaternion Facing(Node yard) => Geometry.Turn(yard.WorldRotation.Yaw());
}
