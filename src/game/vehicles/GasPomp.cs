using Tollaven.Engine;

namespace Tollaven;

/// <summary>One of a pump's nozzles.</summary>
public sealed class GasPomp(Node nozzle, Node fitting, FuelType type) : Nozzle(nozzle, fitting, thickness: 0.055f)
{
    public readonly FuelType type = type;
    protected override string TooFar => "Too far from pump.";
}

/// <summary>A holster. With one of its pump's nozzles in hand, the player hangs that up.</summary>
public sealed class GasPompFuelPlace(Pump pump) : InteractableObject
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
