using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Somebody who sleeps until he is hired, works until his shift is over, finishes the job in hand and goes back to bed.
/// A role tells how he finds a job and what its steps are.
/// </summary>
public abstract partial class Worker(WorkerData data, Spot waitPoint, WorkerRoomRest roomRest) : Component
{
    const float WalkSpeed = 2.6f;
    const float TurnSpeed = 7;

    /// <summary>Nobody works, and no shift runs down.</summary>
    public static readonly Holds AllHeld = Game.Holds();
    /// <summary>The next shift of these workers costs no energy.</summary>
    public static readonly Holds<Worker> FirstIsFree = Game.Holds<Worker>();

    public readonly WorkerData workerData = data;
    public readonly WorkerShift shift = new(data.name);
    public readonly WorkerRoomRest roomRest = roomRest;
    protected readonly Spot waitPoint = waitPoint;

    /// <summary>The energy that his next shift costs.</summary>
    public int EnergyCost => FirstIsFree.On(this) ? 0 : workerData.energy;

    public WorkerState state { get; private set; } = WorkerState.OnStart;
    /// <summary>Whoever is hired during the first day's lessons begins his shift after them.</summary>
    bool IsAtWork => shift.IsRunning && !AllHeld.Any;
    /// <summary>His shift runs, or he finishes its last job.</summary>
    public bool IsOnDuty => IsAtWork || job != null;
    public WorkerHands Hands { get; private set; } = null!;
    protected WorkerAnimation Animation { get; private set; } = null!;
    AIMovement movement = null!;

    /// <summary>Seconds between two looks for work while he has none.</summary>
    protected abstract double LooksEvery { get; }
    /// <summary>Where he stands while there is nothing to do.</summary>
    protected virtual (Spot Spot, WorkerState Going, WorkerState There) Post =>
        (waitPoint, WorkerState.GoingToWaitPoint, WorkerState.OnWaitPoint);

    public static Worker? Named(string name) => ActiveSet<Worker>.First(worker => worker.workerData.name == name);

    /// <summary>Gives a role its body.</summary>
    public static Node Make(Worker role)
    {
        var person = Townspeople.Make(role.workerData.model, WalkSpeed, StationGround.Staff, "staff_clips", WorkerAnimation.Motions);
        person.Name = role.workerData.name;
        Townspeople.LetIn(person);
        role.movement = person.Get<AIMovement>()!;
        person.Add(new TrafficSense(role.movement.Walker));
        role.Animation = person.Add(new WorkerAnimation());
        role.Hands = person.Add(new WorkerHands(role.Animation));
        person.Add(role.roomRest);
        person.Add(role);
        person.Add(BuyWorkerCollider.Make(role));
        return person;
    }

    protected override void Created() => shift.Load();

    protected override void Enabled()
    {
        ActiveSet<Worker>.Add(this);
        StationProductCatalog.Granted.Add(HearOfPurchase);
    }

    protected override void Disabled()
    {
        ActiveSet<Worker>.Remove(this);
        StationProductCatalog.Granted.Remove(HearOfPurchase);
    }

    protected override void Started()
    {
        if (IsAtWork)
            movement.Walker.PlaceAt(Post.Spot.Place, Post.Spot.Yaw);
        else
            roomRest.Sleep();
        Run(Live());
    }

    protected override void Update() => shift.Timer(AllHeld.Any ? 0 : Clock.Delta);

    IEnumerator<Wait> Live()
    {
        while (true)
        {
            if (IsAtWork)
                yield return Wait.For(Work());
            else if (state != WorkerState.OnStart)
                yield return Wait.For(GoToStartPoint());
            else
                yield return Wait.For(roomRest.RestUntil(() => IsAtWork));
        }
    }

    IEnumerator<Wait> Work()
    {
        for (var looks = Clock.Now; IsAtWork;)
        {
            if (Clock.Now >= looks && !Clock.Stands)
            {
                if (CheckTasks() is { } found)
                {
                    yield return Wait.For(Do(found));
                    continue;
                }
                looks = Clock.Now + LooksEvery;
            }
            GoToWaitPoint();
            yield return Wait.Frame;
        }
    }

    void GoToWaitPoint()
    {
        var (spot, going, there) = Post;
        movement.GoToPosition(spot.Place);
        state = IsOnPoint() ? there : going;
        if (state == there)
            movement.RotateToPosition(Node.WorldPosition + Geometry.Turn(spot.Yaw).Forward(), TurnSpeed);
    }

    IEnumerator<Wait> GoToStartPoint()
    {
        state = WorkerState.GoingToStart;
        while (!IsOnPoint() || movement.Goal != roomRest.arrivalPoint)
        {
            if (IsAtWork)
                yield break;
            movement.GoToPosition(roomRest.arrivalPoint);
            movement.HurryUnseen();
            yield return Wait.Frame;
        }
        state = WorkerState.OnStart;
    }

    // hiring

    /// <summary>One shift, paid with "energy", by the pass ("vip") or "free". Called in the batch that pays.</summary>
    public void BeginShift(string how)
    {
        shift.Begin();
        Hired(how);
    }

    /// <summary>He stays for good. It counts as a hire if he didn't before, and the player did it.</summary>
    public void WorkerIAPBought(bool countHire)
    {
        using var _ = StationPreferenceBatch.Begin();
        var isNew = !shift.workForever;
        shift.MakePermanent();
        if (isNew && countHire)
            Hired("iap");
        StationPreferenceBatch.Save();
    }

    void HearOfPurchase()
    {
        if (shift is { IsWorkerIAPBought: true, workForever: false })
            WorkerIAPBought(countHire: true);
    }

    void Hired(string how)
    {
        Deeds.Tell(new WorkerHired(this, how));
        Animation.Wave();
        OnHired();
    }

    /// <summary>The player has just hired him, and wants to see him work.</summary>
    protected virtual void OnHired() { }
}
