using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Who still keeps the day from ending. Each press of END DAY turns the player to the next of them, the nearest first.</summary>
public sealed class EndDayPendingJobs
{
    readonly record struct Job(Node Target, string Warning, float Lift);

    const float WarningSeconds = 3;
    const float CustomerLift = 1.6f, CarLift = 0.8f;
    const string FuelPayment = "A driver is waiting to pay for fuel. Take the payment to end the day.";
    const double TurnTime = 0.5;

    readonly List<Job> jobs = [];
    readonly List<Car> cars = [];
    readonly HashSet<Node> shown = [];

    public void Clear() => shown.Clear();

    void Collect()
    {
        jobs.Clear();
        foreach (var customer in CustomerSpawner.Instance!.marketCustomers)
        {
            if (customer.AwaitsService)
            {
                jobs.Add(new(customer.Node, customer.task is PaymentTask_Customer
                    ? "A customer is waiting at the checkout. Serve them to end the day."
                    : "A customer is still shopping. Check them out to end the day.", CustomerLift));
            }
        }
        cars.Clear();
        CarManager.Instance!.CollectCarsAwaitingService(cars);
        foreach (var car in cars)
            jobs.Add(JobOf(car));
    }

    static Job JobOf(Car car) =>
        car.driver.Alive() is { } driver ? new(driver.Node, FuelPayment, CustomerLift)
        : car.lastPump == null ? new(car.Node, "A customer is on the way. Serve them to end the day.", CarLift)
        : new(car.Node, car.isFuelFull ? FuelPayment : "A car is waiting for fuel. Fill it up to end the day.", CarLift);

    public void PointAtNext()
    {
        Collect();
        if (jobs.TrueForAll(job => shown.Contains(job.Target)))
            shown.Clear();
        var player = The.Player;
        var eye = player.playerCamera.WorldPosition;
        var next = jobs.Where(job => !shown.Contains(job.Target)).MinBy(job => Vector3.DistanceSquared(job.Target.WorldPosition, eye));
        if (next.Target != null)
        {
            shown.Add(next.Target);
            Face(player.controller, next.Target.WorldPosition + new Vector3(0, next.Lift, 0) - eye);
        }
        The.Toasts.OpenNotification(
            next.Warning ?? "Finish every job to end the day.", WarningSeconds, NotificationKind.Warning);
    }

    static void Face(FirstPersonController neck, Vector3 way)
    {
        var yaw = Geometry.AngleTo(neck.Node.Rotation.Yaw(), way.Yaw());
        var pitch = way.Pitch() - neck.Pitch;
        var turned = 0f;
        neck.Node.Tween("face", TurnTime, t =>
        {
            neck.Turn(yaw * (t - turned), pitch * (t - turned));
            turned = t;
        }).Ease(Ease.SineInOut);
    }
}
