using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The figure at the wheel, which can get out and in. Outside, a walking person with the same look replaces it.</summary>
public sealed class DriverSeat : Component
{
    const float DoorAngle = -62;
    const double DoorTime = 0.3, SlideTime = 0.35, RiseTime = 0.4;
    const float Outwards = 90;
    const float NoticeDistance = 7; // metres; while the car stands, the driver looks at a player who is nearer
    const float HeadReach = 70, HeadSpeed = 140; // degrees

    static readonly Motion[] motions = [new("Drive"), new("Sit"), new("Idle")];

    readonly Animator animator;
    readonly PathFollower follower;
    readonly Vector3 seat;
    float headYaw;

    public DriverSeat(Node vehicle, string model)
    {
        follower = vehicle.Get<PathFollower>()!;
        seat = vehicle.Part("Driver").Position;
        Figure = vehicle.Add(Game.App.Assets.Model(model).Make().At(seat));
        animator = Figure.Add(new Animator(Game.App.Assets.Model("people_clips").Clips, motions));
        if (Figure.FindDeep("Shadow") is { } shadow)
            shadow.Active = false;
    }

    public Node Figure { get; }

    /// <summary>Where the driver gets out: next to the door, on the ground or on a kerb.</summary>
    public Vector3 Exit => Node.Part("Exit").WorldPosition is var place && Node.WalkMap.HeightAt(place) is { } ground
        ? place.Flat(ground)
        : place;

    Node Door => Node.Part("Door");
    /// <summary>The edge of the seat. A driver who sits here can stand up without hitting the roof.</summary>
    Vector3 SeatEdge => seat with { X = Door.Position.X + 0.1f };

    protected override void LateUpdate()
    {
        var way = App.Look.Camera.Place - Figure.WorldPosition;
        var looks = follower.IsStanding && animator.State == "Drive" && way.LengthSquared() < NoticeDistance * NoticeDistance;
        var wanted = looks ? Math.Clamp(Geometry.AngleTo(Figure.WorldRotation.Yaw(), way.Yaw()), -HeadReach, HeadReach) : 0;
        headYaw = Geometry.Towards(headYaw, wanted, HeadSpeed * Clock.Delta);
        if (headYaw != 0 && Figure.Active)
            Figure.Get<Bones>()!.Turn("rig:Head", headYaw, 0);
    }

    /// <summary>Plays how the driver gets out. Afterwards the figure is at the exit and hidden.</summary>
    public IEnumerator<Wait> GetOut()
    {
        yield return Wait.For(OpenDoor());
        yield return Wait.For(Move(SeatEdge, Outwards, "Sit", SlideTime));
        yield return Wait.For(Move(Node.ToLocal(Exit), Outwards, "Idle", RiseTime));
        yield return Wait.For(ShutDoor());
        Figure.Active = false;
    }

    /// <summary>Plays how the driver gets in. The figure starts at the place of the walking person that it replaces.</summary>
    public IEnumerator<Wait> GetIn(Vector3 place, Quaternion turn)
    {
        (Figure.WorldPosition, Figure.WorldRotation) = (place, turn);
        Figure.Active = true;
        animator.Play("Idle", 0);
        OpenDoor();
        yield return Wait.For(Move(Node.ToLocal(Exit), Outwards, "Idle", SlideTime));
        yield return Wait.For(Move(SeatEdge, Outwards, "Sit", RiseTime));
        yield return Wait.For(Move(seat, 0, "Drive", SlideTime));
        ShutDoor();
    }

    /// <summary>Puts the figure back at the wheel at once.</summary>
    public void Sit()
    {
        Figure.Active = true;
        Move(seat, 0, "Drive", 0);
        Door.TurnTo(Quaternion.Identity, DoorTime);
    }

    Tween Move(Vector3 place, float yaw, string pose, double seconds)
    {
        if (animator.State != pose)
            animator.Play(pose, (float)seconds);
        Figure.TurnTo(Geometry.Turn(yaw), seconds).Ease(Ease.SineInOut);
        return Figure.MoveTo(place, seconds).Ease(Ease.SineInOut);
    }

    Tween OpenDoor()
    {
        Sounds.carDoorOpen.Play(Door.WorldPosition, pitch: 0.8f);
        return Door.TurnTo(Geometry.Turn(DoorAngle), DoorTime);
    }

    Tween ShutDoor() => Door.TurnTo(Quaternion.Identity, DoorTime).Ease(Ease.SineIn)
        .Then(() => Sounds.carDoorShut.Play(Door.WorldPosition));
}
