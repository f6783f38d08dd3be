namespace Tollaven;

/// <summary>A counter as the player sees it from outside: he steps up to it.</summary>
public abstract class CounterEntry(CheckoutCounter counter, string icon) : InteractableObject
{
    public override bool ConditionForFrame => counter.MayEnter;
    public override string ActionSprite => icon;
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        counter.Enter();
    }
}

/// <summary>The market's register.</summary>
public sealed class ServicePointEntry(ServicePointManager register) : CounterEntry(register, "Register");

/// <summary>A counter between the pumps.</summary>
public sealed class GasPaymentStandEntry(GasServicePointManager counter) : CounterEntry(counter, "PaymentTerminal");
