using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The car washer. They fetch the gun that the car in the bay needs, spray the car, and hang the gun up again.</summary>
public sealed class CarWashWorker(Spot waitPoint, WorkerRoomRest roomRest, CarWash wash, Vector3 washSpot)
    : Worker(CarWashWorker.Data, waitPoint, roomRest)
{
    public static readonly WorkerData Data = new("Worker_CarWasher", "car_washer_worker", "Car Washer", 2, "worker_washer",
        "Washes cars", "CarWash")
    {
        Backdrop = "#D6ECFF",
        Description = "Washes every car at your car wash.",
        Feature = ("Drop", "Foams and rinses every car"),
    };

    const float WorkRate = 0.9f;

    static readonly Vector3 hip = new(-0.27f, 1.06f, 0.04f);

    readonly CarWash Wash = wash;
    CarWashWand? gun;
    float handOnHip;

    protected override double LooksEvery => 1;

    protected override void OnHired() => The.Traffic.CallCustomer(Wash.route);

    protected override Job? CheckTasks() =>
        Wash.GunNeeded is { InUse: false } needed && IsUnclaimed(needed) ? new(needed, Use(needed)) : null;

    IEnumerator<Wait> Use(CarWashWand needed)
    {
        Needs(() => Wash.Wants(needed) && !needed.InUse);
        yield return MoveTo(needed.pickupPoint, WorkerState.GoingToPump);
        yield return LookAt(needed.Node.WorldPosition, WorkerState.OnPump);
        yield return Hands.ReachFor(needed.wand);
        if (needed.InUse)
            yield break;

        Needs(null);
        try
        {
            (gun = needed).TakeBy(this);
            Hands.HoldTool();
            yield return MoveTo(washSpot, WorkerState.GoingToCar, worthIt: () => Wash.Wants(needed));
            yield return LookAt(Wash.CarCenter, WorkerState.OnCar);
            while (Wash.Wants(needed))
            {
                Wash.Spray(needed, Clock.Delta * WorkRate);
                if (!Wash.CanSpray)
                    CountJob();
                yield return Wait.Frame;
            }
            yield return MoveTo(needed.pickupPoint, WorkerState.GoingToPump);
        }
        finally
        {
            if (!Scene.IsClosing)
                needed.PutBack();
            gun = null;
        }
    }

    protected override void LateUpdate()
    {
        var sprays = gun != null && state == WorkerState.OnCar;
        if (sprays)
        {
            var (along, up) = ((float)Math.Sin(1.2 * Clock.Now), (float)Math.Sin(2.3 * Clock.Now));
            var goal = Wash.CarCenter + Wash.route.curve.At(Wash.StopDistance).Way * 1.9f * along + Vector3.UnitY * (1 + 0.35f * up);
            gun!.Aim(goal - gun.wand.WorldPosition);
        }
        else
            gun?.Aim(Node.Forward - Vector3.UnitY * 0.7f);
        handOnHip = Geometry.Towards(handOnHip, sprays ? 1 : 0, 4 * Clock.Delta);
        if (handOnHip > 0)
            Get<Bones>()!.Reach("rig:LeftHand", Node.ToWorld(hip), handOnHip, -Node.Right - Node.Forward);
    }
}
