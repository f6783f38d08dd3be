namespace Tollaven;

/// <summary>Lets the player step behind a counter.</summary>
public abstract class CounterEntry(CheckoutCounter counter, string icon) : InteractableObject
{
    // While nobody is waiting, players don't need free hands here. So the button doesn't ask for them.
    public override bool ConditionForFrame => counter.MayEnter && !(counter.line.IsEmpty && The.Player.HoldsItem);
    public override string? FreeHandsHint => The.Player.FreeHandsHint;
    public override string ActionSprite => icon;
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        counter.Enter();
    }
}

/// <summary>Lets the player step behind the market's register.</summary>
public sealed class ServicePointEntry(ServicePointManager register) : CounterEntry(register, "Register");

/// <summary>Lets the player step behind a counter between the pumps.</summary>
public sealed class GasPaymentStandEntry(GasServicePointManager counter) : CounterEntry(counter, "PaymentTerminal");
