using Tollaven.Engine;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>The player's progress through the first day, and its saved flags.</summary>
public static class FirstDay
{
    public const string Prefix = "StationOnboarding.v1.";

    public static readonly OrderItemData chips = Catalogue.Find(DeliveryItemType.ItemTypes.Chips)!;
    public static readonly OrderItemData drink = Catalogue.Find(DeliveryItemType.ItemTypes.Cola)!;
    public static readonly OrderItemData fuel = Catalogue.AnyFuel;
    internal static readonly LessonFlags flags = new(Prefix);

    public static bool Active => SimulationOnboarding.Active is { HasUnfinishedTutorial: true };

    /// <summary>The current step, or the last one when all are done.</summary>
    public static StationOnboardingStep.Kind Current =>
        Active && The.Lessons.Current is StationOnboardingStep step ? step.kind : ExitFuelRegister;

    /// <summary>True while the player learns to serve customers at the register. These customers are quick and buy little.</summary>
    public static bool IsAtRegister => Current is >= EnterRegister and <= ExitRegister;
    /// <summary>True while the player learns to take a payment for fuel.</summary>
    public static bool IsAtFuelCounter => Active && Current is >= EnterFuelRegister and <= ExitFuelRegister;
    /// <summary>True once the player has connected a tanker.</summary>
    public static bool HasRefuelled => flags.Saved("NozzleConnected");

    /// <summary>Called before the station is built. Skips the first day for saved games that are older than these lessons.</summary>
    public static void SetUp(Store store)
    {
        if (store.Has(flags.Key("Initialized")))
            return;
        store.Set(flags.Key("Initialized"), true);
        if (!store.Has("Day") && !CasinoIntro.HasReachedIntro)
            return;
        SaveCompleted(store);
        store.Set(flags.Key("NozzleConnected"), true); // the casino's invitation waits for this
        store.Set(StationEndDayOnboarding.SaveKey, store.Get("Day", 1) > 1);
    }

    /// <summary>
    /// Marks the first day as finished. The player starts with some fuel, because the lessons would have ordered a tanker.
    /// </summary>
    public static void SaveCompleted(Store store)
    {
        const int FuelWithoutLessons = 50;
        store.Set(flags.Key("Initialized"), true);
        store.Set(SimulationOnboarding.SaveKey, StationOnboardingStep.Order.Length);
        store.Set(FuelManager.CurrentFuelKey, store.Get(FuelManager.CurrentFuelKey, FuelWithoutLessons));
    }
}
