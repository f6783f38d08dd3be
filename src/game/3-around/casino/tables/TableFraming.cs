using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A camera view of a table, in the table's own coordinates. The box around Centre has to be visible as a whole.</summary>
/// <param name="Way">The direction in which the camera looks.</param>
public sealed record TableFraming(Vector3 Target, Vector3 Way, Vector3 Centre, Vector3 HalfSize, float FieldOfView)
{
    const int Tries = 100;

    /// <summary>Moves the camera back until the whole box fits into the viewport, with the target in the viewport's centre.</summary>
    /// <param name="window">In pixels, like the viewport.</param>
    public RouletteCameraCapture.Pose FitCamera(Node table, Vector2 window, Rect viewport)
    {
        var rotation = Geometry.Facing(Way);
        var focalLength = window.Y / 2 / MathF.Tan(FieldOfView / 2 * Geometry.Degrees);
        var aside = (viewport.Centre - window / 2) / focalLength;
        var toTarget = Vector3.Transform(new Vector3(aside.X, -aside.Y, 1), rotation);

        bool Fits(Vector3 eye) => Enumerable.Range(0, 8).All(i =>
        {
            var corner = Centre + HalfSize * new Vector3(i % 2 * 2 - 1, i / 2 % 2 * 2 - 1, i / 4 * 2 - 1);
            var seen = Vector3.Transform(corner - eye, Quaternion.Inverse(rotation));
            return seen.Z > 0 && viewport.Contains(window / 2 + new Vector2(seen.X, -seen.Y) * focalLength / seen.Z);
        });

        var distance = 0.5f;
        for (var i = 1; i < Tries && !Fits(Target - toTarget * distance); i++)
            distance *= 1.045f;
        return new(table.ToWorld(Target - toTarget * distance), table.WorldRotation * rotation, FieldOfView);
    }
}
