using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    /// <summary>He wakes whom he has the energy and the work for. What staff on duty see to, he leaves to them anyway.</summary>
    public bool Hires { get; init; }

    static bool HasStockerAt(Vector3 place) =>
        Worker.Named((HarbourMarket.Serves(place) ? HarbourArea.Stocker : WorkerData.Stocker).name) is { IsOnDuty: true };

    bool HireStaff()
    {
        if (!Hires)
            return false;
        var idle = visitor.Station!.InChildren<CheckoutCounter>()
            .Where(counter => !counter.Node.IsActive).Select(counter => counter.attendant);
        var sleeper = ActiveSet<Worker>.Snapshot([]).Except(idle).FirstOrDefault(worker =>
            worker is { state: WorkerState.OnStart, IsOnDuty: false } && worker.workerData.energy <= The.Energy.energy);
        if (sleeper == null)
            return false;
        Wake(sleeper);
        visitor.Tap("1");
        visitor.Wait(0.3);
        return true;
    }

    /// <summary>Ends with the hire window open.</summary>
    public void Wake(Worker sleeper)
    {
        PutDown();
        WalkTo(sleeper.roomRest.arrivalPoint, 1.6f);
        visitor.Aim(sleeper.Node.WorldPosition);
        visitor.Use();
        visitor.Until(() => WorkerHelperManager.Instance!.buyUI.OnboardingIsOpenFor(sleeper), 3);
        visitor.Wait(0.3);
    }
}
