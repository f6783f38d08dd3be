using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A worker sleeps until they are hired, works until their shift ends, finishes the last job and goes back to bed.
/// Each role is a subclass, which decides how to find a job and how to do it.
/// </summary>
public abstract partial class Worker(WorkerData data, Spot waitPoint, WorkerRoomRest roomRest) : Component
{
    const float WalkSpeed = 2.6f;
    const float TurnSpeed = 7;

    /// <summary>While held, nobody works, and all shifts are paused.</summary>
    public static readonly Holds AllHeld = Game.Holds();
    /// <summary>While held for a worker, their next shift costs no energy.</summary>
    public static readonly Holds<Worker> FirstIsFree = Game.Holds<Worker>();

    public readonly WorkerData workerData = data;
    public readonly WorkerShift shift = new(data.name);
    public readonly WorkerRoomRest roomRest = roomRest;
    protected readonly Spot waitPoint = waitPoint;

    /// <summary>The energy that the next shift costs.</summary>
    public int EnergyCost => FirstIsFree.On(this) ? 0 : workerData.energy;

    public WorkerState state { get; private set; } = WorkerState.OnStart;
    /// <summary>False while all workers are held. Those who are hired during the first day's lessons start after them.</summary>
    bool IsAtWork => shift.IsRunning && !AllHeld.Any;
    /// <summary>True while the shift runs, and until its last job is done.</summary>
    public bool IsOnDuty => IsAtWork || job != null;
    public WorkerHands Hands { get; private set; } = null!;
    protected WorkerAnimation Animation { get; private set; } = null!;
    AIMovement movement = null!;

    /// <summary>Seconds between two searches for a job.</summary>
    protected abstract double LooksEvery { get; }
    /// <summary>Where the worker stands while there is nothing to do, and the states on the way there and after arriving.</summary>
    protected virtual (Spot Spot, WorkerState Going, WorkerState There) Post =>
        (waitPoint, WorkerState.GoingToWaitPoint, WorkerState.OnWaitPoint);

    public static Worker? Named(string name) => ActiveSet<Worker>.First(worker => worker.workerData.name == name);

    /// <summary>Makes the person who has this role.</summary>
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
        StationProductCatalog.Granted.Add(CheckForPurchase);
    }

    protected override void Disabled()
    {
        ActiveSet<Worker>.Remove(this);
        StationProductCatalog.Granted.Remove(CheckForPurchase);
    }

    protected override void Started()
    {
        if (IsAtWork)
            movement.Walker.PlaceAt(Post.Spot.Place, Post.Spot.Yaw);
        else
            roomRest.Sleep();
        Run(Live());
    }

    // Nobody can work while the player reads the day's results, so that time isn't part of the shift.
    protected override void Update() => shift.Timer(AllHeld.Any || The.Day.IsOver ? 0 : Clock.Delta);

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
        for (var nextSearch = Clock.Now; IsAtWork;)
        {
            if (Clock.Now >= nextSearch && !Clock.IsPaused)
            {
                if (CheckTasks() is { } found)
                {
                    yield return Wait.For(Do(found));
                    continue;
                }
                nextSearch = Clock.Now + LooksEvery;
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

    /// <summary>Hires the worker for one shift. Call this in the batch that pays for it.</summary>
    /// <param name="how">"energy", "vip" if the VIP pass pays, or "free".</param>
    public void BeginShift(string how)
    {
        shift.Begin();
        Hired(how);
    }

    /// <summary>Hires the worker for good.</summary>
    /// <param name="countHire">True if the player did this. Only then is it announced as a hire.</param>
    public void WorkerIAPBought(bool countHire)
    {
        using var _ = StationPreferenceBatch.Begin();
        var isNew = !shift.workForever;
        shift.MakePermanent();
        if (isNew && countHire)
            Hired("iap");
        StationPreferenceBatch.Save();
    }

    void CheckForPurchase()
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

    /// <summary>Called when the player has hired this worker and wants to see them work.</summary>
    protected virtual void OnHired() { }
}
