namespace Tollaven;

/// <summary>A product on the counter that has not been scanned yet.</summary>
public sealed class DeliveryItemOnPayment(ServicePointManager register, DeliveryItemType product) : InteractableObject
{
    public DeliveryItemType Product => product;
    public override bool ConditionForFrame => register.IsServing && register.paymentList.Contains(product);
    protected override SimulationPlayer.States UsedIn => SimulationPlayer.States.InServicePoint;

    public override void Interact()
    {
        if (ConditionForFrame)
            register.Scan(this);
    }
}
