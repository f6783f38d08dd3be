using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

// Customers who are waiting. The shopkeeper leaves it to workers on duty to do their own jobs.
public sealed partial class Shopkeeper
{
    const int LitresKeptForCars = 25;

    static bool IsAtCounter => Player.state is SimulationPlayer.States.InServicePoint or SimulationPlayer.States.EnteringServicePoint;
    static FuelManager Fuel => The.Fuel;

    static EvChargingBay? BayThatWaits =>
        EvChargingStation.Active is { attendant.IsOnDuty: false } lot ? Array.Find(lot.bays, bay => bay.WaitsForPlug) : null;

    IEnumerable<Job> Customers()
    {
        foreach (var counter in (CheckoutCounter[])
            [The.Station.servicePoint, The.Station.gasServicePointFirst, The.Station.gasServicePointSecond])
        {
            if (counter is { Node.IsActive: true, currentAI: not null, PaymentAccepted: false, IsStaffed: false })
                yield return new(16, counter.StaffPoint.Place, counter is ServicePointManager ? 8 : 5, () => Serve(counter));
        }
        foreach (var pump in ActiveSet<Pump>.Snapshot([]))
        {
            if (pump.currentCar.Alive() is { WantsFuel: true, fuelPlace: { gasPomp: null } filler }
                && Fuel.IsHaveFuel && !pump.counter.IsStaffed)
                yield return new(9, pump.workerPoint.WorldPosition, 4, () => FillCar(pump, filler));
        }
        if (CarWash.Active is { washer.IsOnDuty: false, GunNeeded: { InUse: false } gun } wash)
            yield return new(20, gun.pickupPoint, 14, () => WashCar(wash));
        if (BayThatWaits is { } bay)
            yield return new(24, bay.pickupPoint, 4, ChargeCar);
        if (MarinaFuelDock.Active is { Attendant.IsOnDuty: false } dock && Fuel.currentFuel >= LitresKeptForCars
            && dock.line.Find(each => each.stage == MarinaBoat.Stage.Waiting) is { } boat && dock.PumpFor(boat) is { } dockPump)
            yield return new(18, dockPump.PickupPoint, 5, () => FillBoat(dockPump, boat));
    }

    void Serve(CheckoutCounter counter)
    {
        WalkTo(counter.StaffPoint.Place, 0.6f);
        Use(counter.Node);
        ServeAtCounter();
    }

    /// <summary>Serves customers until the player leaves the counter or a window opens. False if the player isn't at a counter.</summary>
    bool ServeAtCounter()
    {
        if (!IsAtCounter)
            return false;
        for (var end = visitor.App.Game.Now + 240; IsAtCounter && !OnboardingModalScope.AnyModalOpen && visitor.App.Game.Now < end;)
            ServeOnce();
        return true;
    }

    /// <summary>
    /// Does the next step at a counter. E is enough for most of them. Change and card sums have to be entered first, after deleting what
    /// an interrupted attempt may have left.
    /// </summary>
    public void ServeOnce()
    {
        var screen = The.PaymentScreens.Open;
        if (screen is CashPayment cash)
        {
            if (cash.moneyGiving > 0)
                visitor.Tap("Delete");
            foreach (var piece in Money.Count(Money.Cents(cash.moneyChange)))
                visitor.Tap($"{(Array.IndexOf(Money.Pieces, piece) + 1) % 10}");
        }
        else if (screen is CreditCardPayment card)
        {
            foreach (var _ in card.OnboardingInput)
                visitor.Tap("Backspace");
            visitor.Type(StationCurrencyFormatter.Full(card.totalPrice)[1..]);
        }
        visitor.Wait(screen != null ? 3 * Hesitates : 0);
        visitor.Tap("E");
        visitor.Wait(0.25 + Hesitates);
    }

    void FillCar(Pump pump, CarFuelPlace filler)
    {
        WalkTo(pump.workerPoint.WorldPosition);
        Use(pump.gasPomps.First(nozzle => nozzle.type == filler.type).Node);
        Use(filler.Node);
    }

    void WashCar(CarWash wash)
    {
        for (var guns = 0; guns < 2 && wash.GunNeeded is { InUse: false } gun; guns++)
        {
            WalkTo(gun.pickupPoint, 0.4f);
            Use(gun.Node);
            visitor.Aim(wash.CarCenter with { Y = 1 });
            visitor.Press("E");
            visitor.Until(() => !wash.Wants(gun), 6);
            visitor.Release("E");
            HangUp();
        }
    }

    public void ChargeCar()
    {
        if (BayThatWaits is not { Current: { } visit } bay)
            return;
        WalkTo(bay.pickupPoint);
        Use(bay.charger.plug.Node);
        WalkTo(bay.plugInPoint);
        Use(visit.Port.Node);
    }

    void FillBoat(DockPump pump, MarinaBoat boat)
    {
        WalkTo(pump.PickupPoint + Vector3.UnitX);
        Use(pump.Nozzle.Node);
        Use(boat.Filler.Parent!);
    }
}
