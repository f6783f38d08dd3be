namespace Tollaven;

/// <summary>The holster of a nozzle. The player can hang the nozzle up here.</summary>
public sealed class GasPompFuelPlace(GasPomp nozzle) : InteractableObject
{
    public override bool ConditionForFrame => nozzle.IsCarried;
    public override string ActionSprite => "NozzleHang";

    public override void Interact()
    {
        base.Interact();
        nozzle.PutBackPomp();
    }
}
