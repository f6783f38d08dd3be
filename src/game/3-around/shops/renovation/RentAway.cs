using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Saves the time at which the player leaves the game. After a long absence, it offers them the rent of all shops as soon as nothing else
/// is going on.
/// </summary>
public sealed class RentAway : Component
{
    const string LeftKey = "ShopRent.LeftAt";
    const int AwayAtLeast = 600, WorthAtLeast = 20; // seconds, and dollars
    const double LongestAway = 99 * 3600; // the report doesn't show more
    const double LookEvery = 0.5, NoteEvery = 60;

    readonly Throttle notes = new(NoteEvery);
    Routine? report;
    double away; // seconds that the current report is about; 0 if there is none

    bool IsReporting => report is { IsDone: false };

    bool Quiet => SimulationPlayerComponents.IsUndisturbed && !ShopRenovation.AnyBusy && !UIComponents.Guided.Any;

    public static void Build(Station station) => station.Scene.Add(new Node("Shop rent away")).Add(new RentAway());

    protected override void Created()
    {
        App.Quitting.Add(Quitting);
        App.PauseChanged.Add(Paused);
        Returned();
    }

    protected override void Destroyed()
    {
        App.Quitting.Remove(Quitting);
        App.PauseChanged.Remove(Paused);
    }

    // A crash doesn't say when the player left, so the time is also noted while they play. Otherwise the hours that they played before the
    // crash would count as time away.
    protected override void Update()
    {
        if (App.IsPaused || IsReporting || !notes.Allows(App.Real) || !ShopRenovation.All.Exists(shop => shop.IsOpen))
            return;
        App.Store.SetInstant(LeftKey, App.Calendar.Utc);
    }

    void Paused(bool paused)
    {
        if (paused)
            Left();
        else
            Returned();
    }

    // Players can also close the game while it is minimised. In this case, they left when they minimised it.
    void Quitting()
    {
        if (!App.IsPaused)
            Left();
    }

    // If the last report is still waiting for a quiet moment, the next one is about both absences.
    void Left()
    {
        App.Store.SetInstant(LeftKey, App.Calendar.Utc.AddSeconds(-away));
        StationPreferenceBatch.Save();
    }

    void Returned()
    {
        var left = App.Store.GetInstant(LeftKey);
        var passed = (App.Calendar.Utc - left).TotalSeconds;
        if (left.Ticks <= 0 || passed < AwayAtLeast)
            return;
        away = Math.Min(passed, LongestAway);
        if (!IsReporting)
            report = Run(Report());
    }

    IEnumerator<Wait> Report()
    {
        do
            yield return Wait.Seconds(LookEvery, App.Real);
        while (!Quiet);
        var shops = ShopRenovation.All.FindAll(shop => shop.Rent > 0);
        if (shops.Sum(shop => shop.Rent) >= WorthAtLeast)
            yield return Wait.For(Scene.Add(new RentAwayWindow(shops, away)).Show());
        away = 0;
    }
}
