using Tollaven.Engine;

namespace Tollaven;

/// <summary>Posters of our other games, reminders for players who are away, and the question for a rating.</summary>
public sealed class PromotionArea : Area
{
    /// <summary>Lets the developers' panel try things without a settings file. This domain is reserved for examples.</summary>
    const string ExampleSite = "https://example.org/";

    // These windows open by themselves, so they use keys that a player isn't already pressing for something else.
    public override KeyBinding[] Keys =>
    [
        new("say yes", "Return") { In = "reminders and rating" },
        new("say no", "Backspace") { In = "reminders and rating" },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Promotion", "television")
        {
            Title = "The television's posters lead to pages",
            Value = () => The.CrossPromo.Pages.Count > 0,
            SetSwitch = on => The.CrossPromo.Pages = CrossPromo.Games
                .Where(_ => on).ToDictionary(game => game.Game, game => ExampleSite + game.UtmSource),
        },
        new("Promotion", "Install_From_Brambleford") { Run = () => InstallFrom("utm_source=brambleford&utm_medium=in_game_tv") },
        new("Promotion", "referrer") { Set = InstallFrom },
        new("Promotion", "Ask_For_Reminders") { Run = AskForReminders },
        new("Promotion", "Next_Reminder") { Run = SkipToNextReminder },
        new("Promotion", "Rate_Us") { Run = AskForRating },
    ];

    public override void Start(Scene lasting)
    {
        var node = lasting.Add(new Node("Promotion") { Clock = Game.App.Real }); // this clock runs even while the game is minimised
        node.Add(new CrossPromo(Services.Settings.GamePages));
        if (Services.Reminders is ToastReminders toasts)
            node.Add(toasts);
        node.Add(new NoticationManager(Services.Reminders));
        node.Add(new RateUsManager());
        CrossPromoInstallAttribution.CheckOnLaunch(Services.Referrer);
    }

    static void InstallFrom(string referrer)
    {
        Game.Store.Delete(CrossPromoInstallAttribution.CheckedKey);
        CrossPromoInstallAttribution.CheckOnLaunch(new FixedReferrer(new(ReferrerAnswer.ReferrerOk, referrer)));
    }

    static void AskForReminders()
    {
        (Services.Reminders as ToastReminders)?.IsOffered = true;
        Game.Store.Delete(ToastReminders.AnswerKey);
        Game.Store.Delete(NoticationManager.PermissionAskedKey);
        The.Reminders.Ask("debug");
    }

    static void SkipToNextReminder()
    {
        if (Services.Reminders is ToastReminders { Waiting: [_, ..] waiting })
            Game.App.Calendar.Skip(waiting.Min(reminder => reminder.At) - Game.App.Calendar.Local);
    }

    static void AskForRating()
    {
        if (!Services.Review.IsAvailable)
            Services.Review = new ReviewPage(ExampleSite + "review");
        The.RateUs.ShowRateUsPanel();
    }
}
