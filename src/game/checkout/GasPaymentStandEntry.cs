namespace Tollaven;

/// <summary>The counter as the player sees it from the forecourt: he steps up to it.</summary>
public sealed class GasPaymentStandEntry(GasServicePointManager counter) : InteractableObject
{
    public override bool ConditionForFrame => counter.MayEnter;
    public override string ActionSprite => "PaymentTerminal";
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        counter.Enter();
    }
}
