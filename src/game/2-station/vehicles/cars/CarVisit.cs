using Tollaven.Engine;

namespace Tollaven;

/// <summary>Why a car came, if not for fuel, and how far it has been served. A component of the car.</summary>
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

    /// <summary>Called when the car has reached its stop.</summary>
    public abstract void Arrive();

    /// <summary>Adds this visit's own state to the saved car.</summary>
    public virtual SavedTraffic.SavedCar Save(SavedTraffic.SavedCar saved) => saved;
}
