using Tollaven.Engine;

namespace Tollaven;

/// <summary>A driver pays for his fuel: out of the car, to the counter, and back to the wheel.</summary>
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

        // Nobody holds out his money to an empty counter.
        counter.Welcome(customer);
        yield return Wait.Until(() => !counter.IsEmpty);
        yield return Wait.For(Pay(counter));
        counter.Dismiss(customer);
        counter.line.Leave(customer);
        yield return Wait.For(customer.WalkTo(car.customerPosition, ArmsReach));
        car.DriverIsBack();
    }

    /// <summary>However his way ended, the car gets its driver back.</summary>
    public override void Stopped()
    {
        counter.Dismiss(customer);
        counter.line.Leave(customer);
        if (!car.IsDestroyed)
            car.DriverIsBack();
    }
}
