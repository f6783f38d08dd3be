using Tollaven.Engine;

namespace Tollaven;

/// <summary>Something that a customer does, such as shopping or paying. When it ends, they continue with <see cref="Next"/>.</summary>
public abstract class CustomerTask(CustomerAI customer)
{
    protected readonly CustomerAI customer = customer;

    /// <summary>True if nobody has to serve the customer any more.</summary>
    public virtual bool IsLeaving => false;
    /// <summary>The counter where the customer pays during this task. Null for other tasks.</summary>
    public virtual CheckoutCounter? Counter => null;
    public CustomerTask? Next { get; protected set; }

    public abstract IEnumerator<Wait> Run();

    /// <summary>Moves up with the queue until the customer is at its front.</summary>
    protected IEnumerator<Wait> ComeFirst(PaymentLine line)
    {
        while (line.FirstCustomer != customer || !customer.IsSettled)
        {
            customer.movement.HurryUnseen();
            yield return Wait.Frame;
        }
    }

    /// <summary>Holds out cash or a card until the payment is accepted. Then the customer puts away the change or the card.</summary>
    protected IEnumerator<Wait> Pay(CheckoutCounter counter)
    {
        counter.Offer();
        yield return Wait.Until(() => counter.PaymentAccepted);

        // The money is already booked, so the player loses nothing if the game is closed now.
        customer.animation.RaiseArm();
        yield return Wait.Seconds(counter.HandBackTime);
        var done = false;
        if (customer.animation.TryPlayPaymentCompletion(counter.HandBackPlace, () => done = true))
            yield return Wait.Until(() => done);
    }

    /// <summary>Called when the customer is removed during this task. Frees everything that is reserved for them.</summary>
    public virtual void Stopped() { }
}
