namespace Tollaven.Play;

sealed class PromotionFacts : IFacts
{
    public Fact[] All =>
    [
        new("poster", player => player.Station!.InChildren<CrossPromoScreen>().Single().Poster),
        new("page", player => player.App.LastPage ?? "none"),
        new("reminders", _ => ((ToastReminders)Services.Reminders).Waiting.Count),
    ];
}
