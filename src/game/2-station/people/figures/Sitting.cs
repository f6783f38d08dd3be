using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets somebody sit down on any seat and get up again. Meanwhile he leaves the walking to others, who go round him.</summary>
public sealed class Sitting : Component
{
    const float SeatTransitionDuration = 0.85f;

    /// <summary>Has to be among the motions of whoever is to sit.</summary>
    public static readonly Motion Motion = new("Sit");

    Presence body = null!;
    Node? shadow;
    Vector3 feet, seat;
    float shadowHeight;
    Tween? changing;

    public bool IsSeated { get; private set; }
    public bool IsChangingSeat => changing is { IsDone: false };
    /// <summary>0 standing, 1 seated.</summary>
    public float SeatWeight { get; private set; }

    protected override void Created()
    {
        body = Add(new Presence(Get<Walker>()!.Radius) { On = false });
        shadow = Node.Find("Shadow");
        shadowHeight = shadow?.Position.Y ?? 0;
    }

    /// <summary>Stays where he stands, on the floor, and turns that way. With a seat, he sits down on its top.</summary>
    public void Settle(float yaw, Vector3? on, bool immediate = false)
    {
        Walks(false);
        (feet, IsSeated) = (Node.WorldPosition, on != null);
        seat = on ?? feet;
        var seconds = immediate ? 0 : IsSeated ? SeatTransitionDuration : 0.25f;
        Get<CustomerAnimation>()!.Idle();
        Get<Animator>()!.Play(IsSeated ? Motion.State : "Idle", seconds);
        Change(IsSeated ? 1 : 0, Geometry.Turn(yaw), seconds);
    }

    /// <summary>Back to where he stood, and ready to walk on.</summary>
    public void Stand()
    {
        if (!IsSeated)
        {
            if (SeatWeight == 0 && body.On)
                Walks(true);
            return;
        }
        IsSeated = false;
        Get<Animator>()!.Play("Idle", SeatTransitionDuration);
        Change(0, Node.WorldRotation, SeatTransitionDuration).Then(() => Walks(true));
    }

    /// <summary>He jumps so high above where he stands; his shadow stays down.</summary>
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

    void Walks(bool walks)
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
