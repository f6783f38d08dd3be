using Tollaven.Engine;

namespace Tollaven;

/// <summary>A business with a road of its own, which is open as long as the business is. The traffic brings it its customers.</summary>
public abstract class RoadService(Road route) : Component
{
    public readonly Road route = route;

    /// <summary>It wants its next customer now, who then goes before those of the pumps.</summary>
    public abstract bool IsDue { get; }
    /// <summary>A customer who was called could be taken.</summary>
    public virtual bool HasRoom => route.currentCarCount == 0;
    /// <summary>Where on the road the next customer stops.</summary>
    public virtual float StopDistance => route.stops[0];
    /// <summary>What its customers drive.</summary>
    public virtual string[] Templates => CarManager.templates;

    /// <summary>A new customer is on the road and about to roll: he gets his <see cref="CarVisit"/>.</summary>
    public abstract void Prepare(Car car);

    /// <summary>An unpaid customer of a saved game is on the road again. Left without a visit, he drives on.</summary>
    public virtual void Restore(Car car, SavedTraffic.SavedCar saved) { }

    protected override void Enabled() => (route.service, route.Node.Active) = (this, true);

    protected override void Disabled()
    {
        if (!Scene.IsClosing)
            (route.service, route.Node.Active) = (null, false);
    }
}
