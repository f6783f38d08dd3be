using Tollaven.Engine;

namespace Tollaven;

/// <summary>A business with its own road, to which <see cref="CarManager"/> sends cars. The road opens with the business.</summary>
public abstract class RoadService(Road route) : Component
{
    public readonly Road route = route;

    /// <summary>True if the next customer should come now.</summary>
    public abstract bool IsDue { get; }
    /// <summary>True if there is room for a customer that <see cref="CarManager.CallCustomer"/> sends.</summary>
    public virtual bool HasRoom => route.currentCarCount == 0;
    /// <summary>The distance along the road at which the next customer stops.</summary>
    public virtual float StopDistance => route.stops[0];
    /// <summary>The models of its customers' cars.</summary>
    public virtual string[] Templates => CarManager.templates;

    /// <summary>Gives a new customer's car its <see cref="CarVisit"/>, just before it starts to drive.</summary>
    public abstract void Prepare(Car car);

    /// <summary>Gives an unpaid car from a saved game its <see cref="CarVisit"/> again. A car that gets none drives off.</summary>
    public virtual void Restore(Car car, SavedTraffic.SavedCar saved) { }

    protected override void Enabled() => (route.service, route.Node.Active) = (this, true);

    protected override void Disabled()
    {
        if (!Scene.IsClosing)
            (route.service, route.Node.Active) = (null, false);
    }
}
