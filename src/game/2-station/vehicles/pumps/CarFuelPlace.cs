using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car's filler, with its cover, the floating drop that shows the type of fuel, and the nozzle that is plugged in.</summary>
public sealed class CarFuelPlace(Car car, Node opening, Node cover, Node symbol) : InteractableObject
{
    const float CoverAngle = -165; // opens nearly flat against the car, or it would hide the opening from one side
    const double CoverTime = 0.4;
    const float BobHeight = 0.03f, BobsPerSecond = 0.8f;
    const float FullSizeFrom = 3.5f; // metres; closer to the camera, the drop shrinks so that it doesn't hide the filler

    readonly Vector3 symbolPlace = symbol.Position;
    GasPomp? nozzle;
    float grown;

    public FuelType type;
    /// <summary>The nozzle that is plugged in, or null.</summary>
    public GasPomp? gasPomp => nozzle is { IsPluggedIn: true } ? nozzle : null;
    /// <summary>True if the car is full, but its driver hasn't got out to pay yet.</summary>
    public bool WaitingForPaymentCustomer => car is { isFuelFull: true, isLeaving: false, driver: null };

    /// <summary>Where an attendant stands to hold the nozzle with their right hand.</summary>
    public Vector3 WorkerPoint => opening.WorldPosition + opening.Forward * 0.85f + opening.Right * 0.25f;

    public static CarFuelPlace Make(Car car)
    {
        var (opening, cover, symbol) = (car.Node.Part("Filler"), car.Node.Part("Filler cap"), car.Node.Part("Symbol"));
        var place = car.Node.Add(new Node("Fuel place") { Position = opening.Position });
        cover.PickUpTo(place);
        symbol.PickUpTo(place);
        car.Node.Part("Filler neck").PickUpTo(place);
        place.Add(new BoxCollider(new(0.9f, 1.4f, 1.1f)) { Centre = new(0, 0.15f, 0), Trigger = true });
        return place.Add(new CarFuelPlace(car, opening, cover, symbol));
    }

    public override bool ConditionForFrame => car.WantsFuel && gasPomp == null;
    public override string? FreeHandsHint => Nozzle.InPlayersHand is GasPomp || Nozzle.CanBeTaken ? null : The.Player.FreeHandsHint;
    public override string ActionSprite => "NozzleFill";

    /// <summary>Where the player has to go next for this car: to the matching nozzle in its holster, then to the filler.</summary>
    public Vector3 NextStop => car.lastPump?.NozzleFor(type) is { isHavePomp: true } hanging
        ? hanging.Node.ToWorld(new(0.12f, 0.1f, 0))
        : opening.WorldPosition + new Vector3(0, 0.14f, 0);

    /// <summary>Opens the cover and shows which fuel the car needs.</summary>
    public void Open()
    {
        cover.TurnTo(Geometry.Turn(CoverAngle), CoverTime);
        // The drop glows, or red and blue would look alike after dark.
        var drop = symbol.Get<MeshView>()!;
        drop.Materials = [.. drop.Materials.Select(material =>
            material == Material.Paint ? Material.Glow with { Colour = type.Colour() } : material)];
        (symbol.Active, grown) = (true, 0);
        GrowSymbol(1, CoverTime).Ease(Ease.BackOut);
    }

    /// <summary>Returns the nozzle to its holster and shuts the cover.</summary>
    public void Close()
    {
        ReleaseNozzle();
        HideSymbol();
        cover.TurnTo(Quaternion.Identity, CoverTime).Wait(0.2);
    }

    void HideSymbol() => GrowSymbol(0, CoverTime / 2).Then(() => symbol.Active = false);

    Tween GrowSymbol(float to, double seconds)
    {
        var from = grown;
        return symbol.Tween("grow", seconds, t => grown = from + (to - from) * t);
    }

    // The drop faces the camera, so that the player can read it from the shop as well as from the pump.
    protected override void LateUpdate()
    {
        if (!symbol.Active)
            return;
        symbol.Position = symbolPlace + new Vector3(0, BobHeight * MathF.Sin((float)(Clock.Now * BobsPerSecond % 1) * MathF.Tau), 0);
        var toEye = App.Look.Camera.Place - symbol.WorldPosition;
        symbol.WorldRotation = Geometry.Facing(toEye);
        var hasPin = Nozzle.InPlayersHand is GasPomp held && held.type == type; // the pin moves here from the pump and replaces the drop
        symbol.Scale = new(MathF.Max(hasPin ? 0 : grown * MathF.Min(toEye.Length() / FullSizeFrom, 1), 0.01f));
    }

    public override void Interact()
    {
        base.Interact();
        if (Nozzle.InPlayersHand is not GasPomp held)
            The.Toasts.OpenNotification(type == FuelType.Red ? "Take the red nozzle first." : "Take the blue nozzle first.", 2.5f);
        else if (!FillFromWorker(held))
            held.Refuse("Wrong fuel type.", NotificationKind.Error);
    }

    /// <summary>Plugs the nozzle in and starts filling. Returns false if the car doesn't need this fuel or already has a nozzle.</summary>
    public bool FillFromWorker(GasPomp offered)
    {
        if (!car.WantsFuel || gasPomp != null || offered.type != type)
            return false;
        nozzle = offered;
        nozzle.PlugInto(opening);
        HideSymbol();
        car.BeginFilling();
        return true;
    }

    internal void ReleaseNozzle()
    {
        gasPomp?.PutBackPomp();
        nozzle = null;
    }
}
