/*
 * Takes a shopper from the end of the register's queue to leaving with a bag. Run joins the line,
 * waits to be first, lays out the goods, waits for the scan and pays, then hands over to the
 * leaving task. Stopped releases the register and the place in line if the shopper is removed
 * midway.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shopper joins the queue at the register, pays, and takes the packed bag.</summary>
public sealed class PaymentTask_Customer(CustomerAI customer, ServicePointManager register) : CustomerTask(customer)
{
    const float JoinDistance = 1.2f;

    public override CheckoutCounter Counter => register;
    PaymentLine Line => register.line;

    public override IEnumerator<Wait> Run()
    {
        yield return Wait.For(Queue());
        yield return Wait.For(ComeFirst(Line));

        customer.animation.LayOut();
        yield return Wait.For(register.LayOut(customer));
        customer.PutBasketAway();
        yield return Wait.Until(() => register.AllScanned);
        yield return Wait.For(Pay(register));

        customer.bag = register.PackBag();
        yield return Wait.For(customer.animation.TakeBag(customer.bag.Node));
        register.Dismiss(customer);
        Next = new LeaveMarketTask_Customer(customer);
        Line.Leave(customer);
    }

    /// <summary>Walks to the end of the queue. The end may move while the shopper is on the way.</summary>
    IEnumerator<Wait> Queue()
    {
        customer.lookPoint = null;
        while (!Line.customers.Contains(customer))
        {
            // Asked again each frame, because others may join or leave meanwhile.
            var end = Line.GetLinePosition(Line.CustomerCount + 1);
            customer.targetPosition = end;
            customer.movement.GoToPosition(end);
            // A lost shopper joins from wherever they stand, or this loop might never end.
            if (customer.movement.HasReachedPosition(end, JoinDistance) || customer.movement.IsLost)
                Line.CustomerReachedTheLine(customer);
            else
                yield return Wait.Frame;
        }
        // Saved shoppers are listed in queue order, which has just changed.
        ServicePointSaveLoad.Save();
    }

    public override void Stopped()
    {
        register.Dismiss(customer);
        Line.Leave(customer);
    }
}
