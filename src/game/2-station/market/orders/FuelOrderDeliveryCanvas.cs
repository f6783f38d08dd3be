namespace Tollaven;

/// <summary>The card that counts down to the tanker's arrival.</summary>
public sealed class FuelOrderDeliveryCanvas()
    : DeliveryCanvas("Deliver fuel", "Fuel", energyCost: 2, "Get_fuel_delivery_quick_with_ad", fuel: true)
{
    static Truck Truck => The.Fuel.truck;

    protected override string? ItemName => Truck.CanBeHurried ? "EN ROUTE" : null;
    protected override int SecondsLeft => (int)MathF.Ceiling(Truck.SecondsUntilArrival);
    public override bool CanComeSooner => Truck is { CanBeHurried: true, IsNear: false };
    protected override void SpeedUp() => Truck.SetToStationFast();
}
