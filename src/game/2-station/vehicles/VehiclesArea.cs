namespace Tollaven;

/// <summary>Cars and their roads, pumps, tanks and the tanker.</summary>
public sealed class VehiclesArea : Area
{
    static FuelManager? Fuel => FuelManager.Active;

    public override KeyBinding[] Keys => [new("put back", "X"), new("buy fuel", "Z")];

    public override DebugOption[] DebugOptions =>
    [
        new("Fuel", "fuel") { Value = () => Fuel?.currentFuel, SetNumber = litres => Fuel?.AddFuel((int)litres - Fuel.currentFuel) },
        new("Fuel", "Open_Pumps") { Run = OpenPumps },
    ];

    public override void Grow()
    {
        OpenPumps();
        Fuel!.AddFuel(Fuel.fuelCapacity - Fuel.currentFuel);
    }

    public static void OpenPumps()
    {
        foreach (var pump in The.Traffic.Scene.InChildren<Pump>().ToList())
            pump.Get<StationSave>()!.OpenStation();
    }
}
