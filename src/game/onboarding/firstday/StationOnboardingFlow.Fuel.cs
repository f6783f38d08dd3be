namespace Tollaven;

// The first car, the tanker that has to come for it, and its driver.
public sealed partial class StationOnboardingFlow
{
    bool wrongNozzleHeld;

    static Truck Truck => The.Fuel.truck;
    static Pump TutorialPump => ActiveSet<Pump>.First()!;
    static GasServicePointManager FuelRegister => TutorialPump.counter;

    /// <summary>No other customer comes by car, and the saved traffic brings this one back with its litres.</summary>
    static Car? TutorialCar => The.Traffic.CustomerOn(TutorialPump.road);

    /// <param name="pauseForRefill">Dry tanks end the step, too.</param>
    bool FuelVehicle(bool pauseForRefill)
    {
        if (flags.Saved("CarFilled"))
            return true;
        if (The.Player.State == SimulationPlayer.States.InServicePoint || (TutorialCar ?? The.Traffic.SpawnOnboardingFuelCar(TutorialPump))
            is not { fuelPlace: { } filler } car)
            return false;
        if (car.isFuelFull)
            flags.Save("CarFilled");
        if (car.isFuelFull || pauseForRefill && !The.Fuel.IsHaveFuel)
            return true;

        if (filler.gasPomp != null)
        {
            Guidance.Guide("FILLING THE CAR", pauseForRefill
                ? "The car needs 10 litres. Your storage has 8 litres, so you will need to refill it."
                : "Your storage is refilling. Wait for the car's remaining fuel before collecting payment.");
            Report(ProgressionStatus.Complete, "FuelCar_Nozzle");
            return false;
        }

        Report(ProgressionStatus.Start, "FuelCar_Nozzle");
        var (held, isRed) = (Nozzle.InPlayersHand, filler.type == FuelType.Red);
        var isWrong = held != null && (held as GasPomp)?.type != filler.type;
        if (isWrong && !wrongNozzleHeld)
            JourneyAnalytics.WrongNozzle();
        wrongNozzleHeld = isWrong;

        if (isWrong)
        {
            Guidance.UI(The.Station.pumpButtons.putBackPumpBtn, "MATCH THE FUEL COLOR",
                isRed ? "Put this nozzle back and take the red one." : "Put this nozzle back and take the blue one.");
        }
        else if (held != null && car.lastPump == null)
            Guidance.Guide("WAIT FOR THE CAR", "Your customer is driving up to the pump.");
        else if (held != null)
            Guidance.World(filler.Node, "CONNECT THE NOZZLE", "Place the matching nozzle into the car's fuel opening.", dim: false);
        else if (!Guidance.FreeHands())
        {
            Guidance.World(TutorialPump.NozzleFor(filler.type).Node, "CHOOSE THE RIGHT NOZZLE", isRed
                ? "This car needs the red nozzle. Match the nozzle color to the car's fuel symbol."
                : "This car needs the blue nozzle. Match the nozzle color to the car's fuel symbol.", dim: false);
        }
        return false;
    }

    static bool FetchHose()
    {
        if (Nozzle.InPlayersHand is TruckPump || HasRefuelled)
            return true;
        LeadToHose("REFILL YOUR STORAGE", "Go to the fuel truck and take its nozzle.");
        return false;
    }

    static void LeadToHose(string title, string body)
    {
        if (Truck.GetTruckState != Truck.TruckState.OnStation)
            Guidance.Guide("FUEL IS ON THE WAY", "Your fuel truck is coming. Wait for it to park beside the storage tank.");
        else if (!Guidance.FreeHands())
            Guidance.World(Truck.hose.Node, title, body);
    }

    /// <summary>After a restart the hose hangs on the tanker again, and has to go in once more.</summary>
    static bool ConnectHose()
    {
        if (Truck.IsUnloading || HasRefuelled && (Truck.load <= 0 || Truck.GetTruckState != Truck.TruckState.OnStation))
            return true;
        if (ActiveSet<FuelStorageFuelPlace>.First() is not { } inlet)
            Guidance.Guide("YOUR FUEL STORAGE", "Place a fuel storage tank at your station to connect the fuel truck.");
        else if (Nozzle.InPlayersHand is TruckPump)
            Guidance.World(inlet.Node, "CONNECT THE FUEL TRUCK", "Place the nozzle into your storage tank to start refilling.");
        else
            LeadToHose("TAKE THE TRUCK NOZZLE", "Pick up the fuel truck nozzle first.");
        return false;
    }

    /// <summary>Should the car have got lost, another one stands there, full, and its driver comes to pay.</summary>
    static void EnsureFuelCustomer()
    {
        if (flags.Saved("FuelPaid") || TutorialCar != null || The.Traffic.SpawnOnboardingFuelCar(TutorialPump) is not { } car)
            return;
        (car.currentFuelAmount, car.unitPrice) = (car.needFuelAmount, FuelManager.GetFuelUnitPrice());
        The.Fuel.AddFuel(-car.needFuelAmount);
        The.Traffic.WriteLedger();
    }

    static bool GoToFuelCounter()
    {
        EnsureFuelCustomer();
        return Approach(FuelRegister, "COLLECT THE FUEL PAYMENT",
            "Walk to the fuel payment counter and tap it. Your customer is on the way.");
    }

    static bool ServeFuel()
    {
        if (flags.Saved("FuelPaid"))
            return true;
        EnsureFuelCustomer();
        if (!Approach(FuelRegister, "FUEL PAYMENT", "Tap the fuel counter to serve your customer."))
            return false;

        if (CheckoutPaymentScreens.Instance!.Open is CashPayment cash)
        {
            Guidance.UI(cash.NextButton, "RETURN THE CHANGE",
                Guidance.Fill("Give {0} in change, then confirm the fuel payment.", cash.moneyChange));
        }
        else if (CheckoutPaymentScreens.Instance.Open is CreditCardPayment card)
        {
            Guidance.UI(card.NextButton, "CHARGE THE CARD",
                Guidance.Fill("Enter {0} and tap OK to complete the fuel payment.", card.totalPrice));
        }
        else if (FuelRegister.paymentObject is { } payment)
            Guidance.World(payment, "TAKE THE PAYMENT", "Tap the cash or card in your customer's hand.");
        else
            Guidance.Guide("WAIT FOR YOUR CUSTOMER", "Your customer is walking to the fuel counter.");
        return false;
    }
}
