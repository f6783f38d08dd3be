using Tollaven.Engine;

namespace Tollaven;

/// <summary>After a long absence, offers players the rent of all shops as soon as nothing else is going on.</summary>
public sealed class RentAway : Component
{
    const string LeftKey = "ShopRent.LeftAt";
    const int AwayAtLeast = 600, WorthAtLeast = 20; // seconds, and dollars
    const double LongestAway = 99 * 3600; // the report doesn't show more
    const double LookEvery = 0.5, SaveEvery = 10; // seconds
    const double LongestFrame = 5;

    readonly Throttle looks = new(LookEvery), saves = new(SaveEvery);
    DateTime lastLook;
    double away; // seconds that the next report is about; 0 if there is none

    static bool Quiet => SimulationPlayerComponents.IsUndisturbed && !ShopRenovation.AnyBusy && !UIComponents.Guided.Any;

    public static void Build(Station station) => station.Scene.Add(new Node("Shop rent away")).Add(new RentAway());

    protected override void Created() => lastLook = App.Store.GetInstant(LeftKey) is { Ticks: > 0 } left ? left : App.Calendar.Utc;

    // A long gap between two looks always means that the player was away, whether they closed the game, used another window or put the
    // computer to sleep.
    protected override void Update()
    {
        if (!App.HasFocus || !looks.Allows(App.Real))
            return;
        var now = App.Calendar.Utc;
        var gap = (now - lastLook).TotalSeconds;
        lastLook = now;
        // If the player leaves again before a quiet moment comes, the report is about both absences.
        if (gap >= AwayAtLeast || away > 0 && gap > LongestFrame)
            away = Math.Min(away + gap, LongestAway);
        if (away > 0 && Quiet)
            Run(Report());
        if (saves.Allows(App.Real))
            App.Store.SetInstant(LeftKey, now.AddSeconds(-away));
    }

    IEnumerator<Wait> Report()
    {
        var shops = ShopRenovation.All.FindAll(shop => shop.Rent > 0);
        if (shops.Sum(shop => shop.Rent) >= WorthAtLeast)
            yield return Wait.For(Scene.Add(new RentAwayWindow(shops, away)).Show());
        away = 0;
    }
}
