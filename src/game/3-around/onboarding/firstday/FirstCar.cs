using static Tollaven.FirstDay;

namespace Tollaven;

/// <summary>The first car. It needs more fuel than the tanks hold, and its driver pays at the fuel counter.</summary>
sealed class FirstCar : FirstDayPart
{
    static readonly string needsRefill = $"The car needs {CarManager.FirstCarLitres} litres. " +
        $"Your storage has {FuelManager.StartingFuel} litres, so you will need to refill it.";

    bool wrongNozzleHeld;

    public static GasServicePointManager Counter => Pump.counter;

    /// <summary>
    /// The first car, or null. It can't be another one, because no other customers drive in on the first day. After a restart, the saved
    /// traffic brings it back with the fuel it got.
    /// </summary>
    public static Car? AtPump => The.Traffic.CustomerOn(Pump.road);

    static Pump Pump => ActiveSet<Pump>.First()!;

    /// <param name="pauseForRefill">Also ends the step when the tanks are empty.</param>
    public bool Fill(bool pauseForRefill)
    {
        if (flags.Saved("CarFilled"))
            return true;
        if (The.Player.State == SimulationPlayer.States.InServicePoint || (AtPump ?? The.Traffic.SpawnOnboardingFuelCar(Pump))
            is not { fuelPlace: { } filler } car)
            return false;
        if (car.isFuelFull)
            flags.Save("CarFilled");
        if (car.isFuelFull || pauseForRefill && !The.Fuel.IsHaveFuel)
            return true;

        if (filler.gasPomp != null)
        {
            The.Guidance.Guide("FILLING THE CAR", pauseForRefill
                ? needsRefill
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
            The.Guidance.UI(The.Station.pumpButtons.putBackPumpBtn, "MATCH THE FUEL COLOR",
                isRed ? "Put this nozzle back and take the red one." : "Put this nozzle back and take the blue one.");
        }
        else if (held != null && car.lastPump == null)
            The.Guidance.Guide("WAIT FOR THE CAR", "Your customer is driving up to the pump.");
        else if (held != null)
            The.Guidance.World(filler.Node, "CONNECT THE NOZZLE", "Place the matching nozzle into the car's fuel opening.", dim: false);
        else if (!The.Guidance.FreeHands())
        {
            The.Guidance.World(Pump.NozzleFor(filler.type).Node, "CHOOSE THE RIGHT NOZZLE", isRed
                ? "This car needs the red nozzle. Match the nozzle color to the car's fuel symbol."
                : "This car needs the blue nozzle. Match the nozzle color to the car's fuel symbol.", dim: false);
        }
        return false;
    }

    /// <summary>If the first car is missing, creates one with a full tank, whose driver comes to pay.</summary>
    static void EnsureDriver()
    {
        if (flags.Saved("FuelPaid") || AtPump != null || The.Traffic.SpawnOnboardingFuelCar(Pump) is not { } car)
            return;
        (car.currentFuelAmount, car.unitPrice) = (car.needFuelAmount, FuelManager.GetFuelUnitPrice());
        The.Fuel.AddFuel(-car.needFuelAmount);
        The.Traffic.WriteLedger();
    }

    public bool GoToCounter()
    {
        EnsureDriver();
        return CounterGuide.Approach(Counter, "COLLECT THE FUEL PAYMENT",
            "Walk to the fuel payment counter and tap it. Your customer is on the way.");
    }

    public bool ServeDriver()
    {
        if (flags.Saved("FuelPaid"))
            return true;
        EnsureDriver();
        if (!CounterGuide.Approach(Counter, "FUEL PAYMENT", "Tap the fuel counter to serve your customer."))
            return false;

        if (The.PaymentScreens.Open is CashPayment cash)
        {
            The.Guidance.UI(cash.NextButton, "RETURN THE CHANGE",
                The.Guidance.Fill("Give {0} in change, then confirm the fuel payment.", cash.moneyChange));
        }
        else if (The.PaymentScreens.Open is CreditCardPayment card)
        {
            The.Guidance.UI(card.NextButton, "CHARGE THE CARD",
                The.Guidance.Fill("Enter {0} and tap OK to complete the fuel payment.", card.totalPrice));
        }
        else if (Counter.paymentObject is { } payment)
            The.Guidance.World(payment, "TAKE THE PAYMENT", "Tap the cash or card in your customer's hand.");
        else
            The.Guidance.Guide("WAIT FOR YOUR CUSTOMER", "Your customer is walking to the fuel counter.");
        return false;
    }
}
