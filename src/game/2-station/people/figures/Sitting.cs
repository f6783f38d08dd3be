using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a person sit down on any seat and get up again. Meanwhile they can't walk, and others walk around them.</summary>
public sealed class Sitting : Component
{
    const float SeatTransitionDuration = 0.85f;

    /// <summary>Has to be one of the person's motions if they are to sit.</summary>
    public static readonly Motion Motion = new("Sit");

    Presence body = null!;
    Node? shadow;
    Vector3 feet, seat;
    float shadowHeight;
    Tween? changing;

    public bool IsSeated { get; private set; }
    public bool IsChangingSeat => changing is { IsDone: false };
    /// <summary>0 if standing, 1 if seated.</summary>
    public float SeatWeight { get; private set; }

    protected override void Created()
    {
        body = Add(new Presence(Get<Walker>()!.Radius) { On = false });
        shadow = Node.Find("Shadow");
        shadowHeight = shadow?.Position.Y ?? 0;
    }

    /// <summary>Stops the person and turns them to this heading. If a point on a seat is given, they sit down there.</summary>
    public void Settle(float yaw, Vector3? on, bool immediate = false)
    {
        LetWalk(false);
        (feet, IsSeated) = (Node.WorldPosition, on != null);
        seat = on ?? feet;
        var seconds = immediate ? 0 : IsSeated ? SeatTransitionDuration : 0.25f;
        Get<CustomerAnimation>()!.Idle();
        Get<Animator>()!.Play(IsSeated ? Motion.State : "Idle", seconds);
        Change(IsSeated ? 1 : 0, Geometry.Turn(yaw), seconds);
    }

    /// <summary>Moves the person back to where they stood before, ready to walk on.</summary>
    public void Stand()
    {
        if (!IsSeated)
        {
            if (SeatWeight == 0 && body.On)
                LetWalk(true);
            return;
        }
        IsSeated = false;
        Get<Animator>()!.Play("Idle", SeatTransitionDuration);
        Change(0, Node.WorldRotation, SeatTransitionDuration).Then(() => LetWalk(true));
    }

    /// <summary>Raises the person this far above the ground, for example in a jump. Their shadow stays down.</summary>
    public void Lift(float height) => Put(feet + new Vector3(0, height, 0));

    Tween Change(float weight, Quaternion facing, float seconds)
    {
        var (from, turn) = (SeatWeight, Node.WorldRotation);
        changing = Node.Tween("seat", seconds, share =>
        {
            SeatWeight = Geometry.Lerp(from, weight, share);
            Node.WorldRotation = Quaternion.Slerp(turn, facing, share);
            Put(Vector3.Lerp(feet, seat, SeatWeight));
        }).Ease(Ease.SineInOut);
        if (seconds == 0)
            changing.Finish();
        return changing;
    }

    void Put(Vector3 place)
    {
        Node.WorldPosition = place;
        shadow?.Position = shadow.Position with { Y = shadowHeight - (place.Y - feet.Y) / Node.WorldScale.Y };
    }

    void LetWalk(bool walks)
    {
        if (walks)
        {
            changing?.Stop();
            Put(feet);
        }
        var walker = Get<Walker>()!;
        walker.Forget();
        walker.On = walks;
        Get<CustomerMovement>()!.On = walks;
        body.On = !walks;
        Get<CustomerAnimation>()!.Turning = 0;
    }
}
