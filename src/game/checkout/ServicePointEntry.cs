using Tollaven.Engine;

namespace Tollaven;

/// <summary>The register as the player sees it from the shop: he steps up to it.</summary>
public sealed class ServicePointEntry(ServicePointManager register) : InteractableObject
{
    public override bool ConditionForFrame => register.MayEnter;
    public override string ActionSprite => "Register";
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        register.Enter();
    }
}

/// <summary>A product on the counter that has not been scanned yet.</summary>
public sealed class DeliveryItemOnPayment(ServicePointManager register, DeliveryItemType product) : InteractableObject
{
    public DeliveryItemType Product => product;
    public override bool ConditionForFrame => register.IsServing && register.passingProductInPayment.paymentList.Contains(product);
    protected override SimulationPlayer.States UsedIn => SimulationPlayer.States.InServicePoint;

    public override void Interact()
    {
        if (ConditionForFrame)
            register.Scan(this);
    }
}

/// <summary>Money or a card that somebody holds out.</summary>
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

/// <summary>A shopper's, at the register.</summary>
public sealed class PaymentEntryInAcception(ServicePointManager register) : PaymentEntry(register);
