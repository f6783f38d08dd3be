using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static Tollaven.CasinoIntro;
using static Tollaven.CasinoIntroCoordinator;

namespace Tollaven.Tests;

/// <summary>Base class of the tests in which the casino's owner comes to invite the player.</summary>
public abstract class InvitationTest : StationTest
{
    const float StartCash = 40;

    protected static CasinoIntroCoordinator Story => The.Invitation;
    protected static string Says => Story.View.Dialogue.ChatId;
    protected static string Hint => Story.View.Hint;
    protected static double Chips => The.Chips.currencyAmount;

    protected static void Invite() => Story.JumpTo(StoryState.Invitation);

    protected void FollowUntil(Func<bool> done) =>
        Assert.True(new Newcomer(Player).FollowUntil(done, 150), $"Stuck in {State} at \"{Says}{Hint}\".");

    protected void AssertPlayerIsFree()
    {
        Assert.True(CasinoIntroControls.ReadyForStory && The.Hud.IsFree);
        Assert.False(IsPresenting || PausesStationClock || UIComponents.HelperSilenced.Any || CasinoWelcomeSpins.IsActive);
        Assert.Equal(("", "", null), (Window, Hint, Story.Host));
    }

    protected void FinishAndCountTheGifts(float chips = 0)
    {
        FollowUntil(() => HasCompleted);
        Assert.Equal((chips, StartCash + 200), (Chips, The.Cash.currencyAmount));
        AssertPlayerIsFree();
    }
}

public sealed class InvitationTests : InvitationTest
{
    [Theory]
    [InlineData("de")]
    [InlineData("th")]
    public void TheOwnerFetchesThePlayerAndTreatsThemToThreeSpins(string language)
    {
        Loc.Set(language);
        List<string> told = [], faults = [];
        Player.Stepped = () =>
        {
            if (Says + Hint == "" || told.Contains(Says + Hint))
                return;
            told.Add(Says + Hint);
            faults.AddRange(Player.Misprints().Where(fault => fault.Contains("Casino owner conversation")));
        };
        Invite();
        FollowUntil(() => State == StoryState.Accepted);
        Assert.Equal(300, Chips);
        FinishAndCountTheGifts();

        string[] beats =
        [
            CasinoIntroLines.LeavesTheCasino, "gift", CasinoIntroLines.ToTheEntrance, "casino", CasinoIntroLines.ToTheMachine,
            "first_win", "second_win", "final_win", CasinoIntroLines.ToTheExit,
        ];
        Assert.Equal(beats, told.Where(beats.Contains));
        Assert.Empty(faults);
        Player.Stepped = null;
        Player.LosePower().Wait(2);
        AssertPlayerIsFree();
        Assert.False(Story.View.ShowsBadge);
    }

    [Fact]
    public void TheOwnerWaitsWhileThePlayerIsBusy()
    {
        Player.LetItGetBusy();
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Invite();
        Assert.True(Player.Until(() => IsPresenting, 1));
        Player.Aim(Sight.MiddleOf(The.Station.servicePoint.Node));
        Player.Use();
        Player.Wait(40);
        Assert.Equal((CasinoIntroLines.WaitsForTheCheckout, "", false), (Hint, Says, PausesStationClock));

        Player.Tap("Escape");
        Assert.True(Player.Until(() => !CasinoIntroControls.PlayerIsAtCheckout, 3));
        Player.Tap("P");
        Player.Wait(10);
        Assert.Equal("settings", Window);
        Player.Tap("Escape");
        Boxes[0].Get<InteractableObject>()!.Interact();
        Player.Wait(10);
        Assert.Equal(("", CasinoIntroLines.WaitsForTheBox), (Says, Hint));
        Player.Tap("Q");
        Assert.True(Player.Until(() => Says == "gift", 20), Hint);
    }

    [Fact]
    public void TheOwnerFindsThePlayerAnywhereInABusyStation()
    {
        Player.LetItGetBusy();
        foreach (var place in (string[])["register-stand", "pump-1-stand", "fuel-counter-1-stand", "delivery-bay", "quay", "casino-ring"])
        {
            using var _ = The.Day.HoldTimer();
            The.Player.playerScript.PlaceAt(Player.PlaceOf(place), 0);
            Invite();
            Assert.True(Player.Until(() => Says == "gift", 70), $"{place}: {Hint}");
            var distance = Geometry.FlatDistance(Story.Host!.Node.WorldPosition, The.Player.Feet);
            Assert.InRange(distance, 1.2f, CasinoMeetingPlace.MeetingDistance);
        }
    }

    [Fact]
    public void TheOwnerMeetsPlayersWhoAreAlreadyInside()
    {
        Player.Travel(exit: false);
        Invite();
        FinishAndCountTheGifts();
    }

    [Fact]
    public void AClickOnTheCardAcceptsAndTheDayWaitsForThePlayer()
    {
        Invite();
        Assert.True(Player.Until(() => Story.Host is { IsOffering: true }, 60));
        var card = Player.App.Look.Camera.ToScreen(Story.Host!.InvitationWorldPosition);
        Player.Click(new(card.X, card.Y));
        Player.Wait(1);
        Assert.Equal((StoryState.Accepted, 300), (State, Chips));

        var time = The.Day.CurrentGameHour;
        Player.WalkTo(Player.PlaceOf("quay"));
        Player.Tap("Tab");
        Player.Wait(30);
        Assert.Equal(time, The.Day.CurrentGameHour);
        Assert.False(Story.Host.ArrivedAtEscortDestination);
        FinishAndCountTheGifts();
    }

    [Fact]
    public void OnlyTheWelcomeMachineIsUsableAndTheBadgeContinuesTheStory()
    {
        Invite();
        FollowUntil(() => Says == "casino");
        Player.Wait(0.5);
        Player.Tap("Space"); // the first press only shows the whole line
        Assert.Equal(("casino", false), (Says, Story.View.Dialogue.IsSpeaking));
        FollowUntil(() => Hint == CasinoIntroLines.ToTheMachine);
        var usable = Place.Current!.Scene.InChildren<InteractableObject>().Where(thing => thing.ConditionForFrame);
        Assert.Equal(["Exit door", "Revaz welcome machine"], usable.Select(thing => thing.Node.Name).Order());

        Player.Travel(exit: true);
        AssertDeferred();
        FollowUntil(() => Says == "casino_invitation");
        Player.Wait(0.5);
        Assert.Contains(CasinoIntroLines.GiftWaits, Player.Texts());
        foreach (var line in (string[])["first_win", "second_win"])
        {
            FollowUntil(() => Says == line);
            FollowUntil(() => Says == "");
            Player.Tap("Escape");
            AssertDeferred();
        }
        // The last spin can also be played at any other machine. Sitting down there continues the story without the badge.
        var cabinet = Place.Current!.Scene.InChildren<SlotMachineInteractable>()
            .First(each => each.ConditionForFrame && !each.Node.Name.Contains("welcome"));
        new Gambler(Player).SitDownAt(cabinet.Node);
        FollowUntil(() => Says == "final_win");
        Player.Step();
        Assert.Equal((true, false), (cabinet.IsOpen, Player.App.Look.ShowsWorld));
        FinishAndCountTheGifts();

        void AssertDeferred()
        {
            Assert.True(Player.Until(() => Story.View.ShowsBadge, 3));
            AssertPlayerIsFree();
            Assert.Equal((StoryState.Playing, true), (State, Game.Store.Get(DeferredKey, false)));
        }
    }

    [Fact]
    public void PlayersWhoStayNearTheDoorCanStillWalkOut()
    {
        CasinoWelcomeSpins.CompleteMissedIntroRewards();
        Player.Travel(exit: false);
        Story.JumpTo(StoryState.Playing);
        FinishAndCountTheGifts(chips: 300);
    }

    [Fact]
    public void ThePlayerIsFreeAgainIfTheOwnerDisappears()
    {
        var yaw = The.Player.player.Rotation.Yaw();
        Invite();
        Assert.True(Player.Until(() => Says == "gift", 60));
        Story.Host!.Node.Destroy();
        Player.Wait(0.2);
        AssertPlayerIsFree();
        Assert.Equal(0, Geometry.AngleTo(yaw, The.Player.player.Rotation.Yaw()), 0.1);
        FinishAndCountTheGifts();
    }

    [Fact]
    public void SavedGamesFromBeforeTheStoryAreInvitedToo()
    {
        Player.Kill();
        var store = new Store(Player.Data);
        store.Clear();
        store.Set("Day", 3);
        store.Save();
        Player.ComeBack();
        Player.WaitForStation();
        Assert.False(Player.Until(() => HasReachedIntro, 55));
        FollowUntil(() => Says == "gift");
    }

    [Fact]
    public void SkippingTheStoryGivesItsGiftsOnce()
    {
        Invite();
        SaveCompleted();
        SaveCompleted();
        Player.LosePower().Wait(1);
        FinishAndCountTheGifts(chips: 300);
    }
}

public sealed class InvitationPowerCutTests : InvitationTest
{
    [Fact]
    public void PowerCutsAnywhereInTheStoryLoseNothing()
    {
        HashSet<(string, StoryState)> seen = [];
        Invite();
        while (!HasCompleted)
        {
            FollowUntil(() => HasCompleted || IsNewBeat());
            var (state, isSpinning) = (State, IsSpinning());
            Player.LosePower();
            Assert.True(State == state || state == StoryState.Leaving);
            Assert.Equal((CasinoWelcomeSpins.ReservedChips, state != StoryState.Invitation), (Chips, CasinoWelcomeSpins.WasGranted));
            Player.Wait(0.2);
            Assert.Equal(isSpinning, The.Toasts.Shown.Contains("unfinished casino round"));
        }
        FinishAndCountTheGifts();

        // The power never fails during the second spin. So this spin ends, and the power can fail while the owner comments on it.
        bool IsNewBeat() => IsSpinning()
            ? CasinoWelcomeSpins.CurrentRound != 1 && seen.Add(($"spin {CasinoWelcomeSpins.CurrentRound}", State))
            : (Says + Hint != "" || PlayerVisit.IsTravelling) && seen.Add((Says + Hint, State));

        static bool IsSpinning() => CasinoSeat.Taken?.Get<SlotMachineController>() is { IsBusy: true };
    }
}
