namespace Tollaven;

/// <summary>Money or a card that a customer holds out.</summary>
public abstract class PaymentEntry(CheckoutCounter counter) : InteractableObject
{
    public override bool ConditionForFrame => counter.IsServing && counter.IsPaymentOffered;
    protected override SimulationPlayer.States UsedIn => SimulationPlayer.States.InServicePoint;

    public override void Interact()
    {
        if (ConditionForFrame)
            counter.TakePayment();
    }
}

/// <summary>A shopper's payment at the register.</summary>
public sealed class PaymentEntryInAcception(ServicePointManager register) : PaymentEntry(register);

/// <summary>A driver's payment at a fuel counter.</summary>
public sealed class PaymentEntryInGas(GasServicePointManager counter) : PaymentEntry(counter);
