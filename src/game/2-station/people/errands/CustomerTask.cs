using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a customer is about, step by step. At its end it names what he does next.</summary>
public abstract class CustomerTask(CustomerAI customer)
{
    protected readonly CustomerAI customer = customer;

    /// <summary>Nobody has to serve him any more.</summary>
    public virtual bool IsLeaving => false;
    /// <summary>Where he wants to pay.</summary>
    public virtual CheckoutCounter? Counter => null;
    public CustomerTask? Next { get; protected set; }

    public abstract IEnumerator<Wait> Run();

    /// <summary>Moves up with the line until he stands in front.</summary>
    protected IEnumerator<Wait> ComeFirst(PaymentLine line)
    {
        while (line.FirstCustomer != customer || !customer.IsSettled)
        {
            customer.movement.HurryUnseen();
            yield return Wait.Frame;
        }
    }

    /// <summary>Holds out cash or a card until it is settled, and puts away what he gets back.</summary>
    protected IEnumerator<Wait> Pay(CheckoutCounter counter)
    {
        counter.Offer();
        yield return Wait.Until(() => counter.PaymentAccepted);

        // The money is booked by now: closing the game here costs the player nothing.
        customer.animation.RaiseArm();
        yield return Wait.Seconds(counter.HandBackTime);
        var done = false;
        if (customer.animation.TryPlayPaymentCompletion(counter.HandsBack, () => done = true))
            yield return Wait.Until(() => done);
    }

    /// <summary>He vanished in the middle of it: what was kept for him is free again.</summary>
    public virtual void Stopped() { }
}
