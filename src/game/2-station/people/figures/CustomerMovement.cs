using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays the walk as fast as the figure moves or turns, so that its feet don't slide.</summary>
public sealed class CustomerMovement(Walker walker, CustomerAnimation animation) : AIMovement(walker)
{
    const float Stance = 0.12f; // metres from the figure's middle to a foot, which moves when the figure turns on the spot
    const double StuckTime = 0.6; // seconds; longer than it takes to turn round
    const float StartPace = 0.25f, StopPace = 0.12f; // metres per second

    float heading;
    bool walks;

    protected override void Enabled()
    {
        heading = Node.WorldRotation.Yaw();
        walks = false;
    }

    protected override void Update()
    {
        var delta = Clock.Delta;
        if (delta <= 0)
            return;
        var now = Node.WorldRotation.Yaw();
        var turned = Geometry.AngleTo(heading, now) / delta;
        heading = now;
        // Somebody who is stuck and only turns to and fro shouldn't walk on the spot.
        var pace = Walker.Velocity.Length() + (Walker.Stuck > StuckTime ? 0 : MathF.Abs(turned) * Geometry.Degrees * Stance);
        walks = pace > (walks ? StopPace : StartPace);
        if (walks)
            animation.Walk(pace, Walker.DistanceLeft, Walker.Speed);
        else
            animation.Idle();
        animation.Turning = walks ? turned : 0;
    }
}
