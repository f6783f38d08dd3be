using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a person walk to a goal, and notices if they can't get there.</summary>
public class AIMovement(Walker walker) : Component
{
    const double Patience = 15; // seconds; a walk may take twice as long as expected, plus this time
    const double LostLimit = 15; // seconds until a lost person is teleported even if the player sees it
    const float MostTurn = 300; // degrees per second

    double due, lostSince;

    public Walker Walker => walker;
    public Vector3 Goal { get; private set; }

    /// <summary>True if the walk takes far longer than it should, or no way leads to the goal.</summary>
    public bool IsLost => walker.HasGoal &&
        (!walker.HasArrived && Clock.Now > due || walker.HasArrived && walker.Route == Route.Partial || walker.Route == Route.None);

    /// <summary>True if the person is almost there, but somebody else is standing on their goal.</summary>
    public bool IsHeldUpAtGoal => walker is { DistanceLeft: < 1, Stuck: > 1 };

    /// <summary>Starts the walk to this point. This can be called in every frame.</summary>
    public void GoToPosition(Vector3 point)
    {
        var isNew = !walker.HasGoal || Geometry.FlatDistance(point, Goal) > 0.01f;
        if (!isNew)
            return;
        Goal = point;
        lostSince = Clock.Now;
        walker.GoTo(point);
        due = Clock.Now + 2 * walker.DistanceLeft / walker.Speed + Patience;
    }

    /// <summary>
    /// Teleports a lost person to their goal as soon as the player doesn't see it, or after a while in any case. Call this in every frame.
    /// </summary>
    public void HurryUnseen()
    {
        if (!IsLost)
            lostSince = Clock.Now;
        else if (Clock.Now > lostSince + LostLimit || !Townspeople.IsInSight(Node.WorldPosition) && !Townspeople.IsInSight(Goal))
            walker.PlaceAt(Goal);
    }

    public bool HasReachedPosition(Vector3 position, float distance) =>
        distance >= 0 && Geometry.FlatDistance(Node.WorldPosition, position) <= distance;

    /// <summary>Turns a little towards a point, and more slowly near the end. Call this in every frame.</summary>
    public void RotateToPosition(Vector3 point, float speed)
    {
        var heading = Node.WorldRotation.Yaw();
        var turn = Geometry.AngleTo(heading, HeadingTo(point)) * Math.Min(1, Clock.Delta * speed);
        Node.WorldRotation = Geometry.Turn(heading + Math.Clamp(turn, -MostTurn * Clock.Delta, MostTurn * Clock.Delta));
    }

    /// <summary>Turns towards a point within this time. Call this once.</summary>
    public Tween RotateToPositionInOneFrame(Vector3 point, float seconds) =>
        Node.TurnTo(Geometry.Turn(HeadingTo(point)), seconds).Ease(Ease.SineInOut);

    public bool IsFacing(Vector3 point) => MathF.Abs(Geometry.AngleTo(Node.WorldRotation.Yaw(), HeadingTo(point))) < 15;

    float HeadingTo(Vector3 point)
    {
        var way = (point - Node.WorldPosition).Flat();
        return way.LengthSquared() < 1e-4f ? Node.WorldRotation.Yaw() : way.Yaw();
    }

    public void StartMovement() => walker.Resume();
    public void StopMovement() => walker.Stop();
}
