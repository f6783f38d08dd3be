/*
 * Sways a node around the pose it had at the start, worked out afresh from the clock in each frame
 * so that errors don't add up.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes an anchored boat rock on the waves.</summary>
public sealed class Bobbing : Component
{
    Vector3 rest;
    float yaw;

    protected override void Started() => (rest, yaw) = (Node.Position, Node.Rotation.Yaw());

    protected override void Update()
    {
        // Wrapping before the cast keeps the float precise in long sessions. Adding X puts boats
        // at different places out of step.
        var phase = (float)(Clock.Now * 0.9 % Math.Tau) + rest.X;
        Node.Position = rest + new Vector3(0, MathF.Sin(phase) * 0.08f, 0);
        Node.Rotation = Geometry.Turn(yaw, MathF.Cos(phase) * 1.2f, MathF.Sin(phase + 1) * 2.5f);
    }
}
