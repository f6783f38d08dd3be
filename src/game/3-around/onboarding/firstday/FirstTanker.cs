namespace Tollaven;

/// <summary>The first tanker. The player learns to speed it up and to connect its hose.</summary>
sealed class FirstTanker : FirstDayPart
{
    static Truck Truck => The.Fuel.truck;

    public bool Hurry()
    {
        var card = The.Orders.fuelOrderDeliveryCanvas;
        if (card.CanComeSooner)
        {
            The.Guidance.WaitingUI(card.AffordableButton, "REFILL SOONER",
                "Tap the energy button to bring the fuel truck sooner. Waiting for it also completes this step.");
        }
        else
            AwaitTruck();
        return FirstDay.flags.Saved("FuelSpeed") || Truck.GetTruckState != Truck.TruckState.OnWay;
    }

    public bool FetchHose()
    {
        if (Nozzle.InPlayersHand is TruckPump || FirstDay.HasRefuelled)
            return true;
        LeadToHose("REFILL YOUR STORAGE", "Go to the fuel truck and take its nozzle.");
        return false;
    }

    /// <summary>After a restart, the hose hangs on the tanker again, and the player has to connect it once more.</summary>
    public bool ConnectHose()
    {
        if (Truck.IsUnloading || FirstDay.HasRefuelled && (Truck.load <= 0 || Truck.GetTruckState != Truck.TruckState.OnStation))
            return true;
        if (ActiveSet<FuelStorageFuelPlace>.First() is not { } inlet)
            The.Guidance.Guide("YOUR FUEL STORAGE", "Place a fuel storage tank at your station to connect the fuel truck.");
        else if (Nozzle.InPlayersHand is TruckPump)
            The.Guidance.World(inlet.Node, "CONNECT THE FUEL TRUCK", "Place the nozzle into your storage tank to start refilling.");
        else
            LeadToHose("TAKE THE TRUCK NOZZLE", "Pick up the fuel truck nozzle first.");
        return false;
    }

    static void AwaitTruck() =>
        The.Guidance.Guide("FUEL IS ON THE WAY", "Your fuel truck is coming. Wait for it to park beside the storage tank.");

    static void LeadToHose(string title, string body)
    {
        if (Truck.GetTruckState != Truck.TruckState.OnStation)
            AwaitTruck();
        else if (!The.Guidance.FreeHands())
            The.Guidance.World(Truck.hose.Node, title, body);
    }
}
