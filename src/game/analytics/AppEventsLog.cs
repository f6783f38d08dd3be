namespace Tollaven;

/// <summary>Milestones that are told once in the life of a saved game.</summary>
public static class AppEventsLog
{
    public static void LevelAchieved(int level) => Once($"level_{level}");
    public static void TutorialCompleted() => Once("tutorial");
    public static void AchievementUnlocked(string id) => Once("achievement_" + id);

    /// <summary>Unlike the milestones, every time.</summary>
    public static void CheckoutStarted(string productId, decimal price) =>
        Services.Events.Send("InitiatedCheckout", VeltrixTracking.Data("content_id", productId, "value", price));

    static void Once(string milestone)
    {
        var key = "AppEvents.Once." + milestone;
        if (Game.Store.Has(key))
            return;
        Services.Events.Send("Milestone:" + milestone);
        Game.Store.Set(key, 1);
        StationPreferenceBatch.SaveSoon();
    }
}
