/*
 * Keeps a table of named rows that read or change the running game through delegates. The table is
 * built once, but its delegates look up the managers when they are called, so a row also works on
 * a scene loaded later. Where a manager is reached with a null check, a row reads null or changes
 * nothing while that manager is absent. The helpers below the table hold the steps that take more
 * than one call, and the public ones can be used without a row.
 */
using System.Globalization;

namespace Tollaven;

/// <summary>One row of the debug panel: something to do, or a value to see and perhaps to set.</summary>
public sealed record DebugOption(string Category, string Name)
{
    /// <summary>What the panel shows in place of the name.</summary>
    public string? Title { get; init; }
    /// <summary>
    /// Null on rows that only show or take a value, such as "fuel", so a caller has to check before
    /// invoking it.
    /// </summary>
    public Action? Run { get; init; }
    public Func<object?>? Value { get; init; }
    /// <summary>
    /// Independent of Value: "buy" can be set but not read, and "Time_Clock" can be read but not
    /// set.
    /// </summary>
    public Action<string>? Set { get; init; }
}

/// <summary>What developers can do to a running game, from the panel behind F1 or by a script.</summary>
public static class DebugOptions
{
    /// <summary>Values have short names: scripts say "debug cash 5000".</summary>
    public static readonly DebugOption[] All =
    [
        new("Utilities", "Clear_All_Data") { Run = () => Game.Restart(JsonDataResetter.ResetJsonData) },
        new("Utilities", "Restart_Game") { Run = () => Game.Restart() },
        new("Utilities", "Open_Worker_Set_Day_3") { Run = () => RestartOnDay(3) },
        new("Utilities", "Game_Speed")
        {
            Value = () => Game.App.Game.Scale,
            Set = value => Game.App.Game.Scale = Math.Clamp(Number(value), 1, 5),
        },
        new("Utilities", "language") { Value = () => Loc.Current, Set = Loc.Set },

        new("Money", "Get_100_Dollar") { Run = () => GiveMoney(100) },
        new("Money", "Get_1000_Dollar") { Run = () => GiveMoney(1000) },
        new("Money", "cash")
        {
            Value = () => Balances?.moneyManager.money,
            Set = value => GiveMoney(Number(value) - Balances?.moneyManager.money ?? 0),
        },

        new("Energy", "Get_10_Energy") { Run = () => Balances?.energyManager.ChangeEnergy(10) },
        new("Energy", "Get_100_Energy") { Run = () => Balances?.energyManager.ChangeEnergy(100) },
        new("Energy", "energy")
        {
            Value = () => Balances?.energyManager.energy,
            Set = value => Balances?.energyManager.ChangeEnergy((int)Number(value) - Balances.energyManager.energy),
        },

        new("Chips", "chips")
        {
            Value = () => ChipManager.Instance?.currencyAmount,
            Set = value => ChipManager.Instance?.IncreaseCurrencyAndSave(Number(value) - ChipManager.Instance.currencyAmount),
        },

        new("Zaman", "Time_Clock") { Title = "Saat", Value = () => Clock?.DebugClock },
        new("Zaman", "Time_Morning") { Title = "Sabah (09:30)", Run = () => SetHour(9.5f) },
        new("Zaman", "Time_Noon") { Title = "Öğle (13:00)", Run = () => SetHour(13) },
        new("Zaman", "Time_Evening") { Title = "Akşam (20:00)", Run = () => SetHour(20) },
        new("Zaman", "Time_Night") { Title = "Gece (22:30)", Run = () => SetHour(22.5f) },
        new("Zaman", "hour") { Value = () => Clock?.CurrentGameHour, Set = value => SetHour(Number(value)) },

        new("Day", "Send_All_Home") { Run = SendAllHome },
        new("Day", "day") { Value = () => Clock?.day, Set = value => Clock?.DebugSetDay((int)Number(value)) },

        new("Star", "Get_1_Star") { Run = () => Balances?.starManager.IncreaseExp(1) },
        new("Star", "Get_10_Star") { Run = () => Balances?.starManager.IncreaseExp(10) },
        new("Star", "stars")
        {
            Value = () => Balances?.starManager.exp,
            Set = value => Balances?.starManager.IncreaseExp((int)Number(value) - Balances.starManager.exp),
        },
        new("Star", "level")
        {
            Value = () => Balances?.starManager.level,
            Set = value => Balances?.starManager.JumpToLevel((int)Number(value)),
        },

        new("Fuel", "fuel")
        {
            Value = () => FuelManager.Instance?.currentFuel,
            Set = value => FuelManager.Instance?.AddFuel((int)Number(value) - FuelManager.Instance.currentFuel),
        },
        new("Fuel", "Open_Pumps") { Run = OpenPumps },

        new("Market", "Fill_Shelves") { Run = FillShelves },

        new("Services", "Watch_Spot") { Run = () => AdMediationManager.Instance?.TryShowRewardedAd("Debug") },
        new("Services", "Casino_Left") { Run = () => AdMediationManager.Instance?.OnCasinoExited() },
        new("Services", "buy") { Set = productId => Services.Store.Purchase(productId) },
        new("Services", "ads")
        {
            Value = () => AdMediationManager.ForcedAds,
            Set = value => AdMediationManager.Instance?.SetForcedAds(value is "on" or "1" or "True"),
        },
        new("Services", "vip")
        {
            Value = () => StationVip.IsActive,
            Set = days => StationVip.Extend(Game.App.Calendar.Utc.AddDays(Number(days))),
        },

        new("Performans", "quality")
        {
            Value = () => Game.App.Look.Quality.Name,
            Set = value => DeviceQualityTier.ApplyAndSave((int)Number(value)),
        },
        new("Performans", "Performance_FrameRate") { Title = "Kare hızı", Value = () => $"{1 / Game.App.Real.Delta:0} / {Game.App.FrameRate}" },
    ];

    /// <summary>
    /// Looked up on each use and not stored, because the static table outlives any one scene.
    /// </summary>
    static SimulationGameComponents? Balances => SimulationGameComponents.Instance;
    static DayNightCycle? Clock => SimulationSceneComponents.Instance?.dayNightCycle;

    /// <summary>
    /// Adds to the balance and does not replace it, so the "cash" row passes a difference: with
    /// 1200 in hand, "cash 5000" adds 3800 and "cash 1000" passes -200. With no balance to read,
    /// that difference falls back to 0.
    /// </summary>
    static void GiveMoney(float amount) =>
        Balances?.moneyManager.IncreaseMoneyAndWrite(amount, default, showUI: true, showInDayStatistics: true, "gameplay");

    /// <summary>
    /// Takes the hour as a decimal number: 9.5 is 09:30 and 22.5 is 22:30. A missing clock or a
    /// refusal by DebugSetHour ends in a warning, not in an exception.
    /// </summary>
    static void SetHour(float hour)
    {
        if (Clock is not { } clock)
            Game.Log.Warning("[Debug] Day/night cycle is not in this scene.");
        else if (!clock.DebugSetHour(hour))
            Game.Log.Warning("[Debug] The day has ended; start the next day before changing the time.");
    }

    static void RestartOnDay(int day)
    {
        // Without a clock there is no restart either.
        if (Clock is not { } clock)
            return;
        clock.DebugSetDay(day);
        Game.Restart();
    }

    /// <summary>Nobody keeps the day from ending.</summary>
    public static void SendAllHome()
    {
        // Goes through a copy, so that customers may drop out of the live list while they are
        // being closed.
        foreach (var customer in CustomerSpawner.Instance!.marketCustomers.ToList())
            customer.Close();
        // ToList settles who awaits service before the first car leaves, so a departure cannot
        // disturb the loop. Other cars are left alone.
        foreach (var car in CarManager.Instance!.Cars.Where(car => car.AwaitsService).ToList())
            car.Leave();
    }

    public static void OpenPumps()
    {
        foreach (var pump in CarManager.Instance!.Scene.InChildren<Pump>().ToList())
            pump.Get<StationSave>()!.OpenStation();
    }

    /// <summary>Every board gets all it can hold of one of its products.</summary>
    public static void FillShelves()
    {
        foreach (var cabinet in ActiveSet<Cabinet>.Snapshot([]))
        {
            for (var i = 0; i < cabinet.shelves.Count; i++)
            {
                // Products are dealt to the shelves in turn: with 2 products, shelves 0 to 4 get
                // products 0, 1, 0, 1, 0. A cabinet with shelves needs at least one product, or
                // the remainder has no divisor.
                var (shelf, product) = (cabinet.shelves[i], cabinet.orderItemDatasForShelves[i % cabinet.orderItemDatasForShelves.Count]);
                // A shelf that already has a product keeps it; the dealt one counts only while
                // shelf.data is null. Each round brings one more box, until the shelf refuses the
                // type or, with data set, is full.
                while (shelf.IsProductPlaceable(shelf.data?.itemType ?? product.itemType) && !(shelf.data != null && shelf.IsShelfFull))
                {
                    var box = ProductBox.Make(shelf.data ?? product);
                    cabinet.Scene.Add(box.Node.At(cabinet.Node.ToWorld(new(0, 1, 1))));
                    box.OpenCloseCover();
                    while (shelf.TryTakeItemFromWorker(box)) { }
                    // Goods that the shelf did not take go with their box.
                    if (!box.IsBoxEmpty)
                        box.Node.Destroy();
                }
            }
        }
    }

    /// <summary>
    /// The invariant culture makes the point the decimal sign on every machine: "9.5" is 9.5, while
    /// a comma only separates groups, so "9,5" becomes 95. Text that is no number throws a
    /// FormatException. Rows for whole values cast the result, which cuts off the fraction.
    /// </summary>
    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
