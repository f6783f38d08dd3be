using Tollaven.Engine;

namespace Tollaven;

/// <summary>The register as the player sees it from the shop: he steps up to it.</summary>
public sealed class ServicePointEntry(ServicePointManager register) : InteractableObject
{
    public override bool ConditionForFrame => register.IsEmpty && !SimulationSceneComponents.Instance!.playerComponents.IsHaveProductBoxInHand;
    public override string ActionSprite => "Register";
    public override bool AnswersTaps => true;

    public override void Interact()
    {
        base.Interact();
        if (register.line.IsEmpty && register.currentAI == null)
            SimulationGameComponents.Instance!.notificationManager.OpenNotification("No customer waiting...", 2.5f, NotificationManager.NotificationKind.Warning);
        else
            register.Enter();
    }
}

/// <summary>A product on the counter that has not been scanned yet.</summary>
public sealed class DeliveryItemOnPayment(ServicePointManager register, DeliveryItemType product) : InteractableObject
{
    public DeliveryItemType Product => product;
    public override bool ConditionForFrame => register.IsServing;
    protected override SimulationPlayer.States UsedIn => SimulationPlayer.States.InServicePoint;

    public override void Interact()
    {
        if (ConditionForFrame)
            register.Scan(this);
    }
}

/// <summary>Money or a card that a customer holds out at the register.</summary>
public sealed class PaymentEntryInAcception(ServicePointManager register) : InteractableObject
{
    public override bool ConditionForFrame => register.IsServing && register.IsPaymentOffered;
    protected override SimulationPlayer.States UsedIn => SimulationPlayer.States.InServicePoint;

    public override void Interact()
    {
        if (ConditionForFrame)
            register.TakePayment();
    }
}
