/*
 * Takes a nozzle into a car's filler and holds it until the car lets go. Car calls Open at its
 * pump if it still wants fuel; Interact or a direct call then leads to FillFromWorker, which
 * starts the car's filling routine. Once filling ends or the car leaves, Car calls LetGo, then
 * Close. While gasPomp is set, no second nozzle gets in.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car's filler: its cover, the drop that tells which fuel it takes, and the nozzle that sits in it.</summary>
public sealed class CarFuelPlace(Car car, Node opening, Node cover, Node symbol) : InteractableObject
{
    const float CoverAngle = 100;
    const double CoverTime = 0.4;
    /// <summary>
    /// Indexed by the number behind FuelType, so the order must follow that enum.
    /// </summary>
    static readonly Colour[] colours = ["#E23F3B", "#2F86E8", "#35B05C"];

    public FuelType type;
    public GasPomp? gasPomp { get; private set; }

    public static CarFuelPlace Make(Car car)
    {
        var (opening, cover, symbol) = (car.Node.Find("Filler")!, car.Node.Find("Filler cap")!, car.Node.Find("Symbol")!);
        var place = car.Node.Add(new Node("Fuel place") { Position = opening.Position });
        cover.PickUpTo(place);
        symbol.PickUpTo(place);
        place.Add(new BoxCollider(new(0.9f, 1.1f, 0.9f)) { Trigger = true });
        return place.Add(new CarFuelPlace(car, opening, cover, symbol));
    }

    static SimulationPlayer Player => SimulationSceneComponents.Instance!.playerComponents.playerScript;

    /// <summary>
    /// The fuel type is not asked here, so a wrong nozzle still reaches Interact and is turned down
    /// there.
    /// </summary>
    public override bool ConditionForFrame => car.WantsFuel && gasPomp == null && Player.gasPomp?.Get<GasPomp>() != null;
    public override string ActionSprite => "NozzleFill";

    /// <summary>Shows what it needs.</summary>
    public void Open()
    {
        TurnCover(-CoverAngle);
        symbol.Active = true;
        symbol.Get<MeshView>()!.Materials = [Material.Paint];
        symbol.Get<MeshView>()!.Tint = colours[(int)type];
    }

    public void Close()
    {
        TurnCover(0);
        symbol.Active = false;
    }

    void TurnCover(float yaw) => cover.TurnTo(Geometry.Turn(yaw), CoverTime);

    public override void Interact()
    {
        base.Interact();
        CloseFrame();
        var nozzle = Player.gasPomp!.Get<GasPomp>()!;
        if (FillFromWorker(nozzle))
            return;
        Vibrations.Heavy();
        SimulationGameComponents.Instance!.notificationManager.OpenNotification("Wrong fuel type.", 2.5f, NotificationManager.NotificationKind.Error);
        nozzle.PutBackPomp();
    }

    /// <summary>Puts the nozzle in, if the car can take what comes out of it. From then on it belongs to the car.</summary>
    public bool FillFromWorker(GasPomp nozzle)
    {
        // WantsFuel needs a pump and missing litres: a car with 12 of 12 is refused.
        if (!car.WantsFuel || gasPomp != null || nozzle.type != type)
            return false;
        gasPomp = nozzle;
        nozzle.PlugInto(opening);
        car.BeginFilling();
        return true;
    }

    /// <summary>
    /// Clearing the field makes a repeated call do nothing, as when a car is filled, leaves and is
    /// then disabled.
    /// </summary>
    public void LetGo()
    {
        gasPomp?.PutBackPomp();
        gasPomp = null;
    }
}
