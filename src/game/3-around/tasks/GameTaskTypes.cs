namespace Tollaven;

/// <summary>The things that tasks can count. Saved by name.</summary>
public static class GameTaskTypes
{
    public enum TaskType
    {
        CashRegister = 4, OrderFromShop = 5, LevelUp = 6, HireWorker = 12, EnterGame = 13, CasinoSlotSpin = 16, CasinoSlotWin = 17,
        CasinoRouletteSpin = 18, CasinoRouletteWin = 19, CasinoHoldAndWin = 20, FillVehicle = 21, RestockShelf = 22, OrderFuel = 23,
        CleanStation = 24, PlaceStationFurniture = 25, CasinoBlackjackHand = 26, CasinoBlackjackWin = 27,
    }
}
