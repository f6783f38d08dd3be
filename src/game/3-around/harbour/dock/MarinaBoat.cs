using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A boat that comes to the dock for fuel. It waits for a nozzle, fills up litre by litre, pays and leaves.</summary>
public sealed class MarinaBoat(StraitBoat boat, MarinaBoatFiller fill, int need) : InteractableObject
{
    public enum Stage { Arriving, Waiting, Filling, Leaving }

    public const FuelType Wants = FuelType.Green;

    public const int LeastLitres = 12, MostLitres = 25;
    const double FirstLitreAfter = 1.1, LitreSeconds = 0.8, PaysAfter = 1, DepartDelay = 2;
    const float SecondPersonChance = 0.35f;

    public readonly StraitBoat boat = boat;
    public readonly int Need = need;
    /// <summary>Index of the boat's berth at the dock, or null if it has none.</summary>
    public int? berth;

    readonly BoxCollider aim = new(new(boat.kind.beam, 2.4f, boat.kind.length)) { Centre = new(0, 1.2f, 0), Trigger = true, On = false };
    float unitPrice;

    public Stage stage { get; private set; }
    public int Litres { get; private set; }
    public Node Filler => fill.Mouth;
    public FuelReading Reading => new(Wants, Litres, Need, unitPrice, Money.Cents(Litres * unitPrice));

    public override bool ConditionForFrame => stage == Stage.Waiting && Nozzle.InPlayersHand is GasPomp;
    public override string ActionSprite => "NozzleFill";

    static MarinaFuelDock Dock => MarinaFuelDock.Active!;

    public static MarinaBoat Make(BoatKind kind)
    {
        var boat = StraitBoat.Make(kind);
        var need = StraitBoat.Chance.Whole(LeastLitres, MostLitres + 1);
        var made = boat.Add(new MarinaBoat(boat, MarinaBoatFiller.Fit(boat), need) { Framed = boat.hull });
        (boat.Node.Name, boat.Node.Layer) = ("Fuel boat", Layers.Interactable);
        boat.Add(made.aim);
        boat.Add(new WaitingBoat(made));
        boat.Crew.BoardAnybody(SecondPersonChance);
        return made;
    }

    public void TieUp() => (stage, aim.On) = (Stage.Waiting, true);

    public override void Interact()
    {
        base.Interact();
        if (Nozzle.InPlayersHand is GasPomp held && !FillFromWorker(held))
            held.Refuse("Wrong fuel type.", NotificationKind.Error);
    }

    /// <summary>
    /// Puts the nozzle into the boat, which starts to fill and returns the nozzle when it is full. Returns false if the boat isn't waiting
    /// for this fuel.
    /// </summary>
    public bool FillFromWorker(GasPomp nozzle)
    {
        if (stage != Stage.Waiting || nozzle.type != Wants)
            return false;
        stage = Stage.Filling;
        aim.On = false;
        unitPrice = FuelManager.GetFuelUnitPrice();
        Dock.PumpOf(nozzle).boat = this;
        nozzle.PlugInto(Filler);
        fill.Open(true);
        Run(Fill(nozzle));
        return true;
    }

    IEnumerator<Wait> Fill(GasPomp nozzle)
    {
        var fuel = The.Fuel;
        yield return Wait.Seconds(FirstLitreAfter);
        while (Litres < Need)
        {
            nozzle.Flows = fuel.IsHaveFuel;
            yield return Wait.Seconds(LitreSeconds);
            if (!fuel.IsHaveFuel)
                continue;
            fuel.DecreaseFuel();
            Dock.UnpaidLitres++;
            Litres++;
        }
        nozzle.PutBackPomp();
        fill.Open(false);
        yield return Wait.Seconds(PaysAfter);
        Pay();
        yield return Wait.Seconds(DepartDelay);
        CastOff();
    }

    void Pay()
    {
        using (StationPreferenceBatch.Begin())
        {
            Dock.UnpaidLitres -= Litres;
            Dock.Fills++;
            Deeds.Tell(new BoatFuelled());
            Deeds.Tell(new VehicleFilled());
            CheckoutCounter.Book(Reading.Bill, Filler.WorldPosition + Vector3.UnitY, showUI: false, flight: false);
        }
        Sounds.boatPays.Play(Filler.WorldPosition);
        Vibrations.Soft();
    }

    public void CastOff()
    {
        stage = Stage.Leaving;
        aim.On = false;
        berth = null;
    }
}
