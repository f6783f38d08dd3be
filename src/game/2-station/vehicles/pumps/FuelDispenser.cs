using Tollaven.Engine;

namespace Tollaven;

/// <summary>What a pump's screen shows about the current customer. The bill is in cents.</summary>
public readonly record struct FuelReading(FuelType Type, int Litres, int Need, float UnitPrice, int Bill);

/// <summary>The base of all pumps, on the forecourt and at the fuel dock: a number, nozzles in their holsters, and a screen.</summary>
public abstract class FuelDispenser : Component
{
    const float AimRadius = 1.1f, AimReach = 7; // metres; aiming at any part of the pump selects the nearest nozzle

    public GasPomp[] gasPomps = [];

    /// <summary>Null while nobody is served here.</summary>
    public abstract FuelReading? Reading { get; }

    public GasPomp NozzleFor(FuelType type) => gasPomps[0].type == type ? gasPomps[0] : gasPomps[^1];

    /// <summary>Adds the number, the nozzles and the screens at the markers in the pump's model.</summary>
    protected void Fit(int number, float hoseReach, params FuelType[] types)
    {
        // The model itself shows the number 1.
        if (number > 1)
            Node.Part("Number").Get<MeshView>()!.Mesh = Game.App.Assets.Model($"pump_number_{number}").Root.Mesh!;
        gasPomps = [.. types.Select(type => AddNozzle(type, hoseReach))];
        foreach (var screen in Node.Where(part => part.Name == "Screen"))
            screen.Add(new PumpDisplay(this));
    }

    GasPomp AddNozzle(FuelType type, float hoseReach)
    {
        var (nozzle, holster) = (Nozzle.Hang($"{type} nozzle", Node.Part($"{type} hook"), type.Colour()), Node.Part($"{type} holster"));
        holster.Add(new BoxCollider(new(0.62f, 0.9f, 0.4f))
        {
            Centre = holster.ToLocal(nozzle.ToWorld(new(0.16f, -0.15f, 0))),
            Trigger = true,
        });
        var made = nozzle.Add(new GasPomp(nozzle, Node.Part($"{type} hose"), type) { hoseReach = hoseReach });
        nozzle.Add(new AimHelp(made, AimRadius, AimReach));
        holster.Add(new GasPompFuelPlace(made));
        return made;
    }
}
