using Tollaven.Engine;

namespace Tollaven;

/// <summary>A driver walks to the counter, pays for fuel, and walks back to the car.</summary>
public sealed class GasPaymentTask_Customer(CustomerAI customer, Car car) : CustomerTask(customer)
{
    const float ArmsReach = 0.5f;

    public readonly Car car = car;
    readonly GasServicePointManager counter = car.lastPump!.counter;
    public override CheckoutCounter Counter => counter;
    public override bool IsLeaving => car.isLeaving;

    public override IEnumerator<Wait> Run()
    {
        counter.line.CustomerReachedTheLine(customer);
        yield return Wait.For(ComeFirst(counter.line));

        // The driver only holds out money once somebody is at the counter.
        counter.Welcome(customer);
        yield return Wait.Until(() => !counter.IsEmpty);
        yield return Wait.For(Pay(counter));
        counter.Dismiss(customer);
        counter.line.Leave(customer);
        yield return Wait.For(customer.WalkTo(car.customerPosition, ArmsReach));
        car.DriverIsBack();
    }

    /// <summary>The car gets its driver back, even if they were removed on the way.</summary>
    public override void Stopped()
    {
        counter.Dismiss(customer);
        counter.line.Leave(customer);
        if (!car.IsDestroyed)
            car.DriverIsBack();
    }
}
