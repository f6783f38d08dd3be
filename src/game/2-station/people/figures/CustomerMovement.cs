using Tollaven.Engine;

namespace Tollaven;

/// <summary>The figure's feet keep to the ground: it walks as fast as it moves or turns, and stands when it does neither.</summary>
public sealed class CustomerMovement(Walker walker, CustomerAnimation animation) : AIMovement(walker)
{
    const float Stance = 0.12f; // from the middle to a foot: what turning on the spot makes the feet travel
    const double Dithers = 0.6; // seconds: longer than it takes to turn round
    const float Starts = 0.25f, Stops = 0.12f; // metres a second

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
        // Who only dithers before somebody in his way does not tread on the spot.
        var pace = Walker.Velocity.Length() + (Walker.Stuck > Dithers ? 0 : MathF.Abs(turned) * Geometry.Degrees * Stance);
        walks = pace > (walks ? Stops : Starts);
        if (walks)
            animation.Walk(pace, Walker.DistanceLeft, Walker.Speed);
        else
            animation.Idle();
        animation.Turning = walks ? turned : 0;
    }
}
