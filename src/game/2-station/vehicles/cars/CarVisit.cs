using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a car has come for, when that is not fuel. It sits on the car and lasts as long as that.</summary>
public abstract class CarVisit : Waiting
{
    protected CarVisit(Car car)
    {
        Car = car;
        car.visit = this;
    }

    public Car Car { get; }
    public bool AwaitsService => !Car.isLeaving;

    protected override Box Bulk => WaitingCar.Size;

    /// <summary>The car stands at its stop.</summary>
    public abstract void Arrive();

    /// <summary>Adds what it wants back after a restart.</summary>
    public virtual SavedTraffic.SavedCar Save(SavedTraffic.SavedCar saved) => saved;
}
