using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class CurveTests
{
    static readonly Curve road = Curve.Road((new(120, 0, -46), 0), (new(20, 0, -46), 6), (new(20, 0, -24), 6), (new(-20, 0, -24), 0));

    [Fact]
    public void CarsDriveAtAnEvenSpeedAndNeverTurnSuddenly()
    {
        var (place, heading) = road.At(0);
        for (var distance = 0.1f; distance < road.Length - 0.6f; distance += 0.1f)
        {
            var (next, way) = road.At(distance);
            Assert.Equal(0.1f, Vector3.Distance(place, next), 0.003f);
            Assert.InRange(Math.Abs(Geometry.AngleTo(heading.Yaw(), way.Yaw())), 0, 5);
            Assert.Equal(distance, road.Nearest(next), 0.01f);
            (place, heading) = (next, way);
        }
        Assert.Equal(road.At(road.Length).Place, road.At(road.Length + 5).Place);
    }

    [Fact]
    public void CornersAreRoundedWithTheirRadius()
    {
        Assert.Equal(new Vector3(26, 0, -46), road.At(94).Place, (a, b) => Vector3.Distance(a, b) < 0.01f);
        Assert.Equal(6, Vector3.Distance(new(26, 0, -40), road.At(97).Place), 0.01f);
        Assert.Equal(0, road.At(94 + 6 * MathF.PI / 2 + 3).Way.Yaw(), 0.1f);
    }
}
