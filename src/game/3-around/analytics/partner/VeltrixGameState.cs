using static Tollaven.VeltrixTracking;

namespace Tollaven;

/// <summary>Reports the state of the game as attributes. Only changes are sent.</summary>
public static class VeltrixGameState
{
    public static string Quality => Game.App.Look.Quality.Name.ToLowerInvariant();

    public static void Refresh()
    {
        if (!Active)
            return;
        Set("game_level", Game.Store.Get("Day", 1));
        Set("setting_music", Switch(SoundManager.MusicKey));
        Set("setting_sound_fx", Switch(SoundManager.EffectsKey));
        Set("setting_haptic_feedback", Switch(Vibrations.Key));
        Set("setting_joystick", Switch(SimulationMovement.ShownKey));
        Set("setting_graphics_quality", Quality);
        Set("setting_language", Loc.Current);
        Set("no_ads", Adverts.NoAdsBought);
        Set("in_tutorial", !LogManager.IsOnboardingDone);
        Set("total_active_save_slots", 1);
        Set("current_save_slot", "main");
        Set("interstitial_ad_rate_seconds", EventIds.Whole(AnalyticsManager.InterstitialFrequency));
        GameplayTracking.ReportView();
        foreach (var renovation in ShopRenovation.All.Where(each => each.IsOwned))
            Set("upgrade_" + renovation.Shop.Id, renovation.Level);
        if (FuelManager.Active is { } fuel)
            Set("upgrade_fuel_capacity", fuel.fuelCapacity);
        if (SimulationGameComponents.Active?.starManager is { } stars)
            PlayerXp(stars.level, stars.exp, stars.ExpToNextLevel);
        RefreshBalances();
    }

    public static void RefreshBalances()
    {
        if (!Active || SimulationGameComponents.Active is not { } game)
            return;
        Set("balance_coins", (float)game.moneyManager.currencyAmount);
        Set("balance_chips", (float)game.chipManager.currencyAmount);
        Set("player_stamina", (int)game.energyManager.currencyAmount);
        Set("balance_energy", (int)game.energyManager.currencyAmount);
    }

    static string Switch(string key) => Game.Store.Get(key, true) ? "on" : "off";
}
