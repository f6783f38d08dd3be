using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the day from ending until a customer's car has paid, and calls for service until a nozzle is plugged in.</summary>
public sealed class WaitingCar(Car car) : Waiting
{
    public const float RoofHeight = 0.8f;
    const string OnTheWay = "A customer is on the way. Serve them to end the day.";
    const string FuelPayment = "A driver is waiting to pay for fuel. Take the payment to end the day.";

    public static readonly Box Size = new(new(-1, 0, -2.2f), new(1, 2, 2.2f));
    static readonly ServiceCall[] forFuel =
        [.. Enum.GetValues<FuelType>().Select(type => new ServiceCall("Drop", 2, IsHorn: true) { Colour = type.Colour() })];

    public override PendingJob? Job =>
        !car.AwaitsService || car.visit != null ? null
        : car.driver.Alive() is { } driver ? new(driver.Node, FuelPayment, WaitingCustomer.FaceHeight)
        : car.lastPump == null ? new(Node, WhyNotHere(car), RoofHeight)
        : new(Node, car.isFuelFull ? FuelPayment : "A car is waiting for fuel. Fill it up to end the day.", RoofHeight);

    /// <summary>Tells the player why a car hasn't reached its stop yet.</summary>
    public static string WhyNotHere(Car car) => car.carFront.WaitsForPlayer ? CarFront.StepAside : OnTheWay;

    // While the tanks are empty, or the player has the nozzle or is in the car's way, an attendant can't help either.
    public override bool IsLeftToStaff => !car.carFront.WaitsForPlayer
        && (car.isFuelFull || The.Fuel.IsHaveFuel && car.lastPump?.NozzleFor(car.fuelPlace!.type) is not { IsCarried: true })
        && (car.lastPump ?? The.Traffic.PumpOn(car.pathFollower.road!))?.counter is { } counter
        && (counter.IsStaffed || Worker.IsClaimed(counter) || Worker.IsClaimed(car));

    public override ServiceCall? Call(bool calledBefore) =>
        car is { WantsFuel: true, fuelPlace.gasPomp: null, lastPump.counter.IsStaffed: false } && !Worker.IsClaimed(car)
            ? forFuel[(int)car.fuelPlace.type]
            : null;

    public override Vector3 PinPoint(ServiceCall call) => car.fuelPlace!.NextStop;
    protected override Box Bulk => Size;

    public override void SendHome() => car.Leave();
}
