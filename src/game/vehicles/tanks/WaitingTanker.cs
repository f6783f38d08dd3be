namespace Tollaven;

/// <summary>The tanker honks at once for somebody to take its hose. It stays over night, if need be.</summary>
public sealed class WaitingTanker(Truck truck) : Waiting
{
    static readonly ServiceCall forHose = new("Truck", 3.5f, IsHorn: true, IsPatient: false);

    public override ServiceCall? Call(bool calledBefore) => truck.IsWaitingForFuelService ? forHose : null;
}
