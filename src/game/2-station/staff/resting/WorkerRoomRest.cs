using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets a worker rest on their bed or seat, and get up again.</summary>
/// <param name="restPoint">The top of the mattress or the seat. On a bed, the head is at the back.</param>
/// <param name="arrivalPoint">Where the worker stands next to the bed, or in front of the seat.</param>
public sealed class WorkerRoomRest(Spot restPoint, Vector3 arrivalPoint, string restClip = "Sleep") : Component
{
    /// <summary>Seconds from waking the worker until they are standing.</summary>
    public const double GetUpTime = SitUpTime + StandUpTime;

    const double SitUpTime = 0.45, StandUpTime = 0.35, LieDownSlowdown = 1.7;
    const float StepToSeat = 0.6f; // metres from where the worker stands to where they sit
    const float PlayerRoom = 1.8f; // metres that the worker keeps from the player when getting up
    const float Mattress = 0.55f;

    public readonly Vector3 arrivalPoint = arrivalPoint;
    WorkerAnimation animation = null!;
    WorkerSleepIndicator sleepEffect = null!;
    CustomerMovement movement = null!;

    /// <summary>Set this to make the worker get up and talk to the player, without being hired yet.</summary>
    public bool IsCalled { get; set; }
    public bool IsUp { get; private set; } = true;
    /// <summary>The box around the worker that the player can aim at, relative to their node.</summary>
    public Box Outline =>
        IsUp || !Lies ? Box.Around(new(0, 1.1f, 0), new(0.9f, 2.3f, 0.9f)) : Box.Around(new(0, 0.45f, 0), new(1.3f, 1.7f, 2.7f));

    bool Lies => restClip == "Sleep";

    /// <summary>Finds a worker's bed on the site plan.</summary>
    public static WorkerRoomRest Bed(SitePlan plan, string whose)
    {
        var bed = plan.Spot($"rest-{whose}");
        return new(bed with { Place = bed.Place + Vector3.UnitY * Mattress }, plan.Spot($"rest-{whose}-front").Place);
    }

    /// <summary>Finds a bench on the site plan.</summary>
    public static WorkerRoomRest Bench(SitePlan plan, string id)
    {
        const float Height = 0.55f, Before = 0.75f;
        var bench = plan.Spot(id);
        return new(bench with { Place = bench.Place + Vector3.UnitY * Height },
            bench.Place + Geometry.Turn(bench.Yaw).Forward() * Before, "Sit");
    }

    /// <summary>Where the worker sits for a moment between standing and lying. Their back is towards the bed.</summary>
    Spot EdgeBehind(Vector3 feet)
    {
        if (!Lies)
            return restPoint;
        var right = Geometry.Turn(restPoint.Yaw).Right();
        var outwards = right * MathF.Sign(Vector3.Dot(feet - restPoint.Place, right));
        return new((feet - outwards * StepToSeat) with { Y = restPoint.Place.Y }, outwards.Yaw());
    }

    /// <summary>Where the worker gets up: next to the bed, but not too close to the player.</summary>
    Vector3 HirePoint()
    {
        var (player, along) = (The.Player.Feet, Geometry.Turn(restPoint.Yaw).Forward());
        return !Lies || Geometry.FlatDistance(arrivalPoint, player) > PlayerRoom ? arrivalPoint
            : ((Vector3[])[arrivalPoint - along, arrivalPoint + along * 0.5f]).MaxBy(place => Geometry.FlatDistance(place, player));
    }

    protected override void Created()
    {
        (animation, movement) = (Get<WorkerAnimation>()!, Get<CustomerMovement>()!);
        sleepEffect = Node.Add(new Node("Sleep") { Active = false }).Add(new WorkerSleepIndicator(Get<Bones>()!));
    }

    /// <summary>Puts the worker to bed at once.</summary>
    public void Sleep()
    {
        LeaveFloor();
        Node.At(restPoint.Place, restPoint.Yaw);
        animation.Play(restClip, 0);
        sleepEffect.Node.Active = true;
    }

    /// <summary>Rests until the worker is hired, except while they are called. At the end, they are standing.</summary>
    public IEnumerator<Wait> RestUntil(Func<bool> hired)
    {
        while (!hired())
        {
            if (IsUp != IsCalled)
                yield return Wait.For(IsUp ? LieDown() : GetUp());
            else
            {
                if (IsUp)
                    movement.RotateToPosition(App.Look.Camera.Place, 5);
                yield return Wait.Frame;
            }
        }
        if (!IsUp)
            yield return Wait.For(GetUp());
    }

    IEnumerator<Wait> LieDown()
    {
        movement.Walker.Forget();
        var edge = EdgeBehind(arrivalPoint);
        yield return Wait.For(Node.TurnTo(Geometry.Turn(edge.Yaw), 0.5).Ease(Ease.SineInOut));
        LeaveFloor();
        yield return ChangeTo("Sit", edge, StandUpTime * LieDownSlowdown);
        yield return ChangeTo(restClip, restPoint, SitUpTime * LieDownSlowdown);
        sleepEffect.Node.Active = true;
    }

    IEnumerator<Wait> GetUp()
    {
        sleepEffect.Node.Active = false;
        Sounds.wakeUp.Play(Node.WorldPosition);
        var feet = HirePoint();
        var edge = EdgeBehind(feet);
        yield return ChangeTo("Sit", edge, SitUpTime);
        yield return ChangeTo("Stretch", edge with { Place = feet }, StandUpTime);
        IsUp = movement.Walker.On = movement.On = Node.Part("Shadow").Active = true;
    }

    void LeaveFloor() => IsUp = movement.Walker.On = movement.On = Node.Part("Shadow").Active = false;

    /// <summary>Changes the pose and the place at the same time.</summary>
    Wait ChangeTo(string pose, Spot to, double seconds)
    {
        Get<CustomerAnimation>()!.Idle();
        animation.Play(pose, (float)seconds);
        return Wait.For(Node.HopTo(to.Place, Geometry.Turn(to.Yaw), Node.Scale.X, 0, seconds).Ease(Ease.SineInOut));
    }
}
