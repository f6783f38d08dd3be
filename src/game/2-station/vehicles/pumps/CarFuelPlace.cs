using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car's filler: its cover, the drop that tells which fuel it takes, and the nozzle that sits in it.</summary>
public sealed class CarFuelPlace(Car car, Node opening, Node cover, Node symbol) : InteractableObject
{
    const float CoverAngle = -165; // nearly flat on the car, or it would hide the opening from one side
    const double CoverTime = 0.4;
    const float Bobs = 0.03f, BobsASecond = 0.8f;
    const float FullSizeFrom = 3.5f; // metres; nearer by the drop shrinks, or it would hide the filler

    readonly Vector3 symbolPlace = symbol.Position;
    GasPomp? nozzle;
    float grown;

    public FuelType type;
    /// <summary>The nozzle inside.</summary>
    public GasPomp? gasPomp => nozzle is { IsPluggedIn: true } ? nozzle : null;
    /// <summary>The car is filled, but its driver does not stand outside yet.</summary>
    public bool WaitingForPaymentCustomer => car is { isFuelFull: true, isLeaving: false, driver: null };

    /// <summary>Where an attendant stands: beside the nozzle, which he holds with his right hand.</summary>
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

    public override bool ConditionForFrame => car.WantsFuel && gasPomp == null && (Nozzle.InPlayersHand is GasPomp || Nozzle.CanBeTaken);
    public override string ActionSprite => "NozzleFill";

    /// <summary>Where the player has to go next for this car: to the nozzle that fits, and with that to the filler.</summary>
    public Vector3 NextStop => car.lastPump?.NozzleFor(type) is { isHavePomp: true } hanging
        ? hanging.Node.ToWorld(new(0.12f, 0.1f, 0))
        : opening.WorldPosition + new Vector3(0, 0.14f, 0);

    /// <summary>Shows what it needs.</summary>
    public void Open()
    {
        cover.TurnTo(Geometry.Turn(CoverAngle), CoverTime);
        // It shines by itself, or red and blue would look alike after dark.
        var drop = symbol.Get<MeshView>()!;
        drop.Materials = [.. drop.Materials.Select(material =>
            material == Material.Paint ? Material.Glow with { Colour = type.Colour() } : material)];
        (symbol.Active, grown) = (true, 0);
        GrowSymbol(1, CoverTime).Ease(Ease.BackOut);
    }

    /// <summary>The nozzle flies home, and the cover shuts behind it.</summary>
    public void Close()
    {
        LetGo();
        HideSymbol();
        cover.TurnTo(Quaternion.Identity, CoverTime).Wait(0.2);
    }

    void HideSymbol() => GrowSymbol(0, CoverTime / 2).Then(() => symbol.Active = false);

    Tween GrowSymbol(float to, double seconds)
    {
        var from = grown;
        return symbol.Tween("grow", seconds, t => grown = from + (to - from) * t);
    }

    // The drop turns to whoever looks, so it can be read from the shop as well as from the pump.
    protected override void LateUpdate()
    {
        if (!symbol.Active)
            return;
        symbol.Position = symbolPlace + new Vector3(0, Bobs * MathF.Sin((float)(Clock.Now * BobsASecond % 1) * MathF.Tau), 0);
        var toEye = App.Look.Camera.Place - symbol.WorldPosition;
        symbol.WorldRotation = Geometry.Facing(toEye);
        var hasPin = Nozzle.InPlayersHand is GasPomp held && held.type == type; // the pin has come over from the pump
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

    /// <summary>Puts the nozzle in, if the car can take what comes out of it. From then on it belongs to the car.</summary>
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

    internal void LetGo()
    {
        gasPomp?.PutBackPomp();
        nozzle = null;
    }
}
