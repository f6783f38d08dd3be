using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class ReminderTests() : StationTest(Start.Open, "reminders = on")
{
    const string Question = "notification_permission";

    static IEnumerable<int> Waiting => ((ToastReminders)Services.Reminders).Waiting.Select(reminder => reminder.Id).Order();

    [Fact]
    public void PlayersWhoAgreeAreRemindedOfTheGameAndOfTheirRent()
    {
        Assert.Equal((Question, true), (Window, Services.PermissionPrompt.Any));
        AssertReadsWell();
        Player.Wait(10);
        Assert.Null(Player.Station); // the story doesn't begin while the question is open
        Player.Tap("Return");
        Player.WaitForStation();
        Assert.Equal([Reminder.ReturnId], Waiting);
        Assert.All(Reminder.Messages, message => Assert.True(Loc.Has(message.English)));

        Player.App.SetFocus(focus: false, paused: true);
        Assert.Equal([Reminder.ReturnId], Waiting); // there is no coffee shop yet
        Player.App.SetFocus(focus: true);
        Debug("renovate_coffee_shop", "1111");
        Player.App.SetFocus(focus: false, paused: true);
        Assert.Equal([Reminder.ReturnId, Reminder.RentId], Waiting);
        Player.App.SetFocus(focus: true);
        Assert.Equal([Reminder.ReturnId], Waiting);

        Player.App.SetFocus(focus: false, paused: true);
        Player.App.Calendar.Skip(TimeSpan.FromHours(17)); // four hours to fill the box, and perhaps a night without reminders
        Player.Wait(10);
        Player.App.SetFocus(focus: true);
        Assert.True(Player.Until(() => The.Game.notificationManager.Shown.Contains("rent boxes"), 2));

        Player.LosePower();
        Assert.DoesNotContain(Question, Window);
        Assert.Equal([Reminder.ReturnId], Waiting);
    }

    [Fact]
    public void AnUnansweredQuestionClosesAndTheStationOpens()
    {
        Player.Wait(122);
        Player.WaitForStation();
        Assert.Equal("", Window);
        Assert.Empty(Waiting);
    }

    [Fact]
    public void TheQuestionFollowsThePrivacyCardAndTheStationWaitsForBoth()
    {
        Game.Store.Delete(NoticationManager.PermissionAskedKey);
        Game.Store.Delete(PrivacyState.ChoiceKey);
        Game.Store.Save();
        Player.UseSettings("reminders = on", "partner = Veltrix");
        Player.LosePower().Wait(5);
        Player.Tap("Return");
        Player.Wait(5);
        Assert.Equal((Question, null), (Window, Player.Station));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PlayersWhoRefuseOrQuitAreNeitherAskedAgainNorReminded(bool refuses)
    {
        if (refuses)
            Player.Tap("Escape");
        Player.LosePower();
        Player.Wait(5);
        Assert.Equal("", Window);
        Assert.Empty(Waiting);
    }

    [Fact]
    public void PlayersWhoWereAwayAtLaunchAreAskedAfterTheirSecondPump()
    {
        const string PumpPlaced = "StationExpansion.v1.PumpPlaced";
        Game.Store.Delete(NoticationManager.PermissionAskedKey);
        Game.Store.Delete(PumpPlaced);
        Player.Quit();
        Player.ComeBack();
        Player.App.SetFocus(focus: false);
        Player.WaitForStation();
        Player.App.SetFocus(focus: true);
        Player.Wait(4);
        Assert.Equal("", Window);

        using (The.Player.playerScript.Occupy(SimulationPlayer.States.InServicePoint))
        {
            Startup.SkipLessons(Game.Store);
            Game.Store.Set(PumpPlaced, true);
            Player.Wait(4);
        }
        Player.Wait(1.3);
        Assert.Equal("", Window);
        Player.Wait(0.4);
        Assert.Equal(Question, Window);
    }
}
