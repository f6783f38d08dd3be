using Tollaven.Engine;

namespace Tollaven;

/// <summary>The figure's feet keep to the ground: it walks as fast as it moves or turns, and stands when it does neither.</summary>
public sealed class CustomerMovement(Walker walker, CustomerAnimation animation) : AIMovement(walker)
{
    const float Stance = 0.12f; // from the middle to a foot: what turning on the spot makes the feet travel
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
        var pace = Walker.Velocity.Length() + MathF.Abs(turned) * Geometry.Degrees * Stance;
        walks = pace > (walks ? Stops : Starts);
        if (walks)
            animation.Walk(pace, Walker.Rest, Walker.Speed);
        else
            animation.Idle();
        animation.Leans = walks ? turned : 0;
    }
}
