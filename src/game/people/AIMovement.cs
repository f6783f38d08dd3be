using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Takes a person where he is sent, and knows when he won't get there.</summary>
public class AIMovement(Walker walker) : Component
{
    const double Patience = 15; // seconds on top of twice the time a walk should take

    const float MostTurn = 300; // degrees a second

    double due;

    public Walker Walker => walker;

    /// <summary>The walk takes far longer than it should, or no way leads there.</summary>
    public bool IsLost => walker.HasGoal && (!walker.HasArrived && Clock.Now > due || walker.HasArrived && walker.Route == Route.Partial || walker.Route == Route.None);

    /// <summary>Sets out. It may be called every frame.</summary>
    public void GoToPosition(Vector3 point)
    {
        var isNew = !walker.HasGoal || Geometry.FlatDistance(point, Goal) > 0.01f;
        if (!isNew)
            return;
        Goal = point;
        walker.GoTo(point);
        due = Clock.Now + 2 * walker.Rest / walker.Speed + Patience;
    }

    public Vector3 Goal { get; private set; }

    public bool HasReachedPosition(Vector3 position, float distance) => distance >= 0 && Geometry.FlatDistance(Node.WorldPosition, position) <= distance;

    /// <summary>Turns towards a point, the faster the farther it still has to turn.</summary>
    public void RotateToPosition(Vector3 point, float speed)
    {
        var heading = Node.WorldRotation.Yaw();
        var turn = Geometry.AngleTo(heading, HeadingTo(point)) * Math.Min(1, Clock.Delta * speed);
        Node.WorldRotation = Geometry.Turn(heading + Math.Clamp(turn, -MostTurn * Clock.Delta, MostTurn * Clock.Delta));
    }

    /// <summary>Turns there in so many seconds.</summary>
    public Tween RotateToPositionInOneFrame(Vector3 point, float seconds) => Node.TurnTo(Geometry.Turn(HeadingTo(point)), seconds).Ease(Ease.SineInOut);

    public bool IsFacing(Vector3 point) => MathF.Abs(Geometry.AngleTo(Node.WorldRotation.Yaw(), HeadingTo(point))) < 15;

    float HeadingTo(Vector3 point)
    {
        var way = (point - Node.WorldPosition).Flat();
        return way.LengthSquared() < 1e-4f ? Node.WorldRotation.Yaw() : way.Yaw();
    }

    public void StartMovement() => walker.Resume();
    public void StopMovement() => walker.Stop();
}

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
