/*
 * Walks a shopper to the end of a payment line, joins him to it and then idles until the task is
 * stopped, which takes him out of the line.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shopper pays: from the end of the line to a packed bag.</summary>
public sealed class PaymentTask_Customer(CustomerAI customer, PaymentLine line) : CustomerTask(customer)
{
    const float JoinsWithin = 1.2f;

    public override IEnumerator<Wait> Run()
    {
        customer.lookPoint = null;
        while (!line.customers.Contains(customer))
        {
            // Asked anew each frame, as the line may change while he walks: behind two others he
            // heads for place 3.
            var end = line.GetLinePosition(line.CustomerCount + 1);
            customer.targetPosition = end;
            customer.movement.GoToPosition(end);
            // A lost shopper joins from where he is, so a blocked way cannot keep him walking
            // forever.
            if (customer.movement.HasReachedPosition(end, JoinsWithin) || customer.movement.IsLost)
                line.CustomerReachedTheLine(customer);
            yield return Wait.Frame;
        }
        // Never finishes by itself, so he keeps his place until Stopped.
        yield return Wait.Until(() => false);
    }

    public override void Stopped() => line.Leave(customer);
}
