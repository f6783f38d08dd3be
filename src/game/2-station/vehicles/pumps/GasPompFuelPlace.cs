namespace Tollaven;

/// <summary>A holster. The player hangs up the nozzle that belongs there.</summary>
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
