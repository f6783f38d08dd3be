using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A worker with a counter. They only occupy it while serving somebody, so the player can take over after any customer.</summary>
public abstract class CounterWorker(WorkerData data, Spot waitPoint, WorkerRoomRest roomRest, CheckoutCounter counter)
    : Worker(data, waitPoint, roomRest)
{
    const double ProductTime = 0.8;

    static readonly Vector3 above = new(0, 0.14f, 0);

    protected CheckoutCounter Counter => counter;
    protected static bool HasCustomer(CheckoutCounter counter) => counter is { currentAI: not null, PaymentAccepted: false };

    protected override void Created()
    {
        base.Created();
        counter.attendant = this;
    }

    /// <summary>Steps behind a counter, waits for the next customer, and serves them until they have paid.</summary>
    protected IEnumerator<Wait> Serve(CheckoutCounter counter, WorkerState going, WorkerState serving, double paymentTime)
    {
        Needs(() => !counter.IsPlayerUsing && !counter.line.IsEmpty);
        if (Geometry.FlatDistance(Node.WorldPosition, counter.StaffPoint.Place) > 0.3f)
            yield return MoveTo(counter.StaffPoint.Place, going);
        yield return LookAt(counter.line.GetLinePosition(1), serving);
        yield return Wait.Until(() => HasCustomer(counter) && counter.TryStaff(this));
        var customer = counter.currentAI;
        try
        {
            Needs(null);
            Animation.Play("Serve");
            while (counter.currentAI == customer && !counter.PaymentAccepted)
            {
                if (counter.NextDue is not var (thing, goesTo))
                {
                    Animation.ReachesFor = null;
                    yield return Wait.Frame;
                    continue;
                }
                var time = thing == counter.paymentObject ? paymentTime : ProductTime;
                Animation.ReachesFor = thing.WorldPosition + above;
                yield return Wait.Seconds(time / 2);
                if (counter.ServeNext() && counter.PaymentAccepted)
                    CountJob();
                Animation.ReachesFor = goesTo + above;
                yield return Wait.Seconds(time / 2);
            }
        }
        finally
        {
            counter.Unstaff(this);
        }
    }
}
