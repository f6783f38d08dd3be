using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Runs the station with nothing but mouse and keys, one job after the other: fuels, serves, orders and stocks.</summary>
public sealed partial class Shopkeeper(Visitor visitor)
{
    const int FewProducts = 6, LittleFuel = 25;
    const float NearABox = 1.9f;

    static SimulationPlayer Player => The.Player.playerScript;
    static ProductBox? Carried => The.Player.playersCurrentProductBoxInHand;
    static float Cash => The.Cash.money;
    static bool IsAtCounter => Player.state is SimulationPlayer.States.InServicePoint or SimulationPlayer.States.EnteringServicePoint;

    /// <summary>False when it was not done in so many seconds.</summary>
    public bool WorkUntil(Func<bool> done, double seconds)
    {
        for (var end = visitor.App.Game.Now + seconds; visitor.App.Game.Now < end && !done();)
        {
            if (!DoNext())
                visitor.Wait(0.5);
        }
        return done();
    }

    /// <summary>What matters most first. False when there is nothing to do.</summary>
    bool DoNext() =>
        TakeAwayReport() ||
        CloseWindow() ||
        TakeMouseBack() ||
        PlaceHeldPiece() ||
        ServeAtCounter() ||
        HireStaff() ||
        Serve<GasServicePointManager>("fuel-counter-{0}-stand") ||
        FillCar() ||
        ChargeCar() ||
        Serve<ServicePointManager>("register-stand") ||
        StockShelf() ||
        UnloadTanker() ||
        WashCar() ||
        UnpackCrate() ||
        FillBoat() ||
        ClaimTasks() ||
        CollectRent() ||
        OrderForBoats() ||
        Order();

    /// <summary>Whoever waits, and nothing else. False when nobody does.</summary>
    public bool ServeSomebody() => ServeAtCounter() || Serve<GasServicePointManager>("fuel-counter-{0}-stand") || FillCar()
        || Serve<ServicePointManager>("register-stand");

    bool CloseWindow()
    {
        if (!OnboardingModalScope.AnyModalOpen)
            return false;
        visitor.Tap("Escape");
        visitor.Wait(0.3);
        return true;
    }

    /// <summary>After an Escape too many he could not turn, and would walk straight on.</summary>
    bool TakeMouseBack()
    {
        if (visitor.App.Input.CapturesMouse || Player.state != SimulationPlayer.States.None)
            return false;
        visitor.Click(visitor.App.Size / 2);
        return visitor.App.Input.CapturesMouse;
    }

    bool FillCar()
    {
        foreach (var pump in ActiveSet<Pump>.Snapshot([]))
        {
            if (pump.currentCar.Alive() is not { WantsFuel: true, fuelPlace: { gasPomp: null } filler }
                || !FuelManager.Instance!.IsHaveFuel || pump.counter.IsStaffed)
                continue;
            PutDown();
            WalkTo(pump.workerPoint.WorldPosition, 0.3f);
            UseThing(pump.gasPomps.First(nozzle => nozzle.type == filler.type).Node);
            visitor.Wait(0.5);
            UseThing(filler.Node);
            visitor.Wait(0.5);
            return true;
        }
        return false;
    }

    bool Serve<T>(string stand) where T : CheckoutCounter
    {
        var counters = visitor.Station!.InChildren<T>().ToList();
        var number = counters.FindIndex(counter => counter.Node.IsActive && !counter.line.IsEmpty && !counter.IsStaffed);
        if (number < 0)
            return false;
        PutDown();
        WalkTo(visitor.PlaceOf(string.Format(stand, number + 1)), 0.3f);
        UseThing(counters[number].Node);
        ServeAtCounter();
        return true;
    }

    bool ServeAtCounter()
    {
        if (!IsAtCounter)
            return false;
        for (var end = visitor.App.Game.Now + 240; IsAtCounter && !OnboardingModalScope.AnyModalOpen && visitor.App.Game.Now < end;)
            ServeOnce();
        return true;
    }

    /// <summary>The key does whatever is due; only counting and typing need a head. What went wrong before is taken back first.</summary>
    public void ServeOnce()
    {
        if (CheckoutPaymentScreens.Instance!.Open is CashPayment cash)
        {
            if (cash.moneyGiving > 0)
                visitor.Tap("Delete");
            foreach (var piece in Money.Count(Money.Cents(cash.moneyChange)))
                visitor.Tap($"{(Array.IndexOf(Money.Pieces, piece) + 1) % 10}");
        }
        else if (CheckoutPaymentScreens.Instance.Open is CreditCardPayment card)
        {
            foreach (var _ in card.OnboardingInput)
                visitor.Tap("Backspace");
            visitor.Type(StationCurrencyFormatter.Full(card.totalPrice)[1..]);
        }
        visitor.Tap("E");
        visitor.Wait(0.25);
    }

    bool StockShelf()
    {
        if (Carried is not { } box)
        {
            if (ActiveSet<ProductBox>.First(each => !each.IsCarried && !HasStockerAt(each.Node.WorldPosition) && ShelfFor(each) != null)
                is not { } found)
                return false;
            WalkTo(found.Node.WorldPosition, NearABox);
            UseThing(found.Node);
            visitor.Wait(0.6);
            return Carried != null;
        }
        if (ShelfFor(box) is not { } shelf)
        {
            PutDown();
            return true;
        }
        if (!box.coverIsOpen)
            visitor.Tap("F");
        WalkTo(shelf.GetWorkerStandingPosition(0), 0.3f);
        visitor.Aim(shelf.Node.WorldPosition + new Vector3(0, 0.15f, 0));
        visitor.Press("E");
        visitor.Until(() => box.IsDestroyed || ShelfFor(box) != shelf, 8);
        visitor.LetGo("E");
        return true;
    }

    static ShelfManager? ShelfFor(ProductBox box) => ActiveSet<Cabinet>.Snapshot([])
        .Where(cabinet => cabinet.IsAtHarbour == HarbourMarket.Serves(box.Node.WorldPosition))
        .Where(cabinet => cabinet.orderItemDatasForShelves.Contains(box.data)).SelectMany(cabinet => cabinet.shelves)
        .Where(shelf => shelf.IsProductPlaceable(box.itemType)).OrderByDescending(shelf => shelf.Count).FirstOrDefault();

    void PutDown()
    {
        if (!The.Player.IsHaveBoxInHand)
            return;
        visitor.Tap("Q");
        visitor.Wait(0.5);
    }

    bool UnloadTanker()
    {
        var truck = FuelManager.Instance!.truck;
        if (!truck.IsWaitingForFuelService || HasStockerAt(truck.Body.WorldPosition))
            return false;
        PutDown();
        WalkTo(visitor.PlaceOf("truck-nozzle-stand"), 0.3f);
        UseThing(truck.Body.InChildren<TruckPump>().First().Node);
        visitor.Wait(0.5);
        var tank = ActiveSet<FuelStorage>.Snapshot([])[0].Node.InChildren<FuelStorageFuelPlace>().First();
        WalkTo(tank.workerPoint.WorldPosition, 0.3f);
        UseThing(tank.Node);
        visitor.Wait(0.5);
        return true;
    }

    bool Order()
    {
        var orders = OrderComponents.Instance!.orderManager.orders;
        List<string> wanted = [];
        var money = Cash;
        void Want(string item)
        {
            var price = Catalogue.Find(item)!.BoxPrice;
            if (price > money)
                return;
            money -= price;
            wanted.Add(item);
        }
        var boxes = ActiveSet<ProductBox>.Count(box => !HarbourMarket.Serves(box.Node.WorldPosition)) + orders.Count;
        foreach (var product in (string[])["Cola", "Chips"])
        {
            var onShelves = ActiveSet<Cabinet>.Snapshot([]).Where(cabinet => !cabinet.IsAtHarbour).SelectMany(cabinet => cabinet.shelves)
                .Where(shelf => shelf.data?.itemName == product).Sum(shelf => shelf.Count);
            if (onShelves < FewProducts && boxes < 3)
                Want(product);
        }
        if (FuelManager.Instance!.currentFuel < LittleFuel && FuelManager.Instance.truck.IsTruckAvailableForOrder())
            Want("Fuel 25 L");
        return Buy("Tab", wanted);
    }

    /// <param name="key">Opens the shop, and closes it.</param>
    public bool Buy(string key, List<string> wanted)
    {
        if (wanted.Count == 0)
            return false;
        visitor.Tap(key);
        visitor.Wait(0.6);
        var tablet = OrderComponents.Instance!.orderComputerUI.OnboardingTablet;
        foreach (var item in wanted)
        {
            for (var i = 0; i < 2 && tablet.NavigationForOnboarding(Catalogue.Find(item)!) is { } next; i++)
                Click(next.Name);
            Click("Buy " + item);
        }
        Click("BUY");
        visitor.Tap(key);
        visitor.Wait(0.5);
        return true;
    }

    void Click(string name)
    {
        visitor.ClickOn(name);
        visitor.Wait(0.1);
    }

    /// <summary>A window may open on the way, or a car stands in it: then he tries his luck to either side.</summary>
    public void WalkTo(Vector3 place, float near)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                visitor.WalkTo(place, near);
                return;
            }
            catch (PlayException) when (tries < 10)
            {
                if (CloseWindow())
                    continue;
                visitor.Look((place - The.Player.player.WorldPosition).Yaw() + (tries % 2 == 0 ? 100 : -100), 0);
                visitor.Hold("W", 0.3 * tries);
            }
        }
    }

    void UseThing(Node thing)
    {
        visitor.Aim(Sight.MiddleOf(thing));
        visitor.Use();
    }
}
