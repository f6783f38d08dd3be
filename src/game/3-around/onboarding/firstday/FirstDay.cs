using Tollaven.Engine;
using static Tollaven.StationOnboardingStep.Kind;

namespace Tollaven;

/// <summary>How far the new owner's first day has come, and what is saved of it.</summary>
public static class FirstDay
{
    public const string Prefix = "StationOnboarding.v1.";

    public static readonly OrderItemData chips = Catalogue.Find(DeliveryItemType.ItemTypes.Chips)!;
    public static readonly OrderItemData drink = Catalogue.Find(DeliveryItemType.ItemTypes.Cola)!;
    public static readonly OrderItemData fuel = Catalogue.AnyFuel;
    internal static readonly LessonFlags flags = new(Prefix);

    public static bool Active => SimulationOnboarding.Active is { HasUnfinishedTutorial: true };

    /// <summary>The step that the player is at, or the last one when all are done.</summary>
    public static StationOnboardingStep.Kind Current =>
        Active && The.Lessons.Current is StationOnboardingStep step ? step.kind : ExitFuelRegister;

    /// <summary>The player stays at the register for his first customers, who are quick and buy little.</summary>
    public static bool IsAtRegister => Current is >= EnterRegister and <= ExitRegister;
    /// <summary>His first driver pays at the fuel counter.</summary>
    public static bool IsAtFuelCounter => Active && Current is >= EnterFuelRegister and <= ExitFuelRegister;
    /// <summary>The player has connected a tanker.</summary>
    public static bool HasRefuelled => flags.Saved("NozzleConnected");

    /// <summary>Before the station is built. Whoever has played before there were lessons needs none for his first day.</summary>
    public static void SetUp(Store store)
    {
        if (store.Has(flags.Key("Initialized")))
            return;
        store.Set(flags.Key("Initialized"), true);
        if (!store.Has("Day") && !CasinoIntro.HasReachedIntro)
            return;
        SaveCompleted(store);
        store.Set(flags.Key("NozzleConnected"), true); // he is invited like everybody else
        store.Set(StationEndDayOnboarding.SaveKey, store.Get("Day", 1) > 1);
    }

    /// <summary>No tanker comes by itself, so the player starts with fuel for some cars.</summary>
    public static void SaveCompleted(Store store)
    {
        const int FuelWithoutLessons = 50;
        store.Set(flags.Key("Initialized"), true);
        store.Set(SimulationOnboarding.SaveKey, StationOnboardingStep.Order.Length);
        store.Set(FuelManager.CurrentFuelKey, store.Get(FuelManager.CurrentFuelKey, FuelWithoutLessons));
    }
}
