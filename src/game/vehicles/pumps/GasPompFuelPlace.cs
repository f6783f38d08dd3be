namespace Tollaven;

/// <summary>A holster. With one of its pump's nozzles in hand, the player hangs that up.</summary>
public sealed class GasPompFuelPlace(FuelDispenser pump) : InteractableObject
{
    public override bool ConditionForFrame => Nozzle.InPlayersHand is GasPomp held && Array.IndexOf(pump.gasPomps, held) >= 0;
    public override string ActionSprite => "NozzleHang";

    public override void Interact()
    {
        base.Interact();
        CloseFrame();
        Nozzle.InPlayersHand!.PutBackPomp();
    }
}
