using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class CafeDeckTests : CafeTest
{
    readonly HarbourCafeDeck deck;

    public CafeDeckTests()
    {
        StationExpansions.Grant(HarbourArea.Id);
        deck = Station.InChildren<HarbourCafeDeck>().Single();
        Player.Wait(0.1);
    }

    [Fact]
    public void GroupsComeChatAndLeaveWithoutWalkingThroughChairs()
    {
        Assert.Equal(2, deck.Tables.Count(table => table.HasSeatedGuest));
        Player.Hover(new(14, 0.3f, 35), 0, 0);
        HashSet<HarbourChatGlyph.Symbol?> said = [];
        var visits = Watch(deck, 300, HarbourCafeDeck.CafeGuestsMax, () =>
        {
            said.UnionWith(deck.Patrons.Select(guest => guest.Says));
            Assert.All(deck.Tables, table => Assert.InRange(table.guests.Count(guest => guest.Says != null), 0, 1));
        });
        Assert.InRange(visits, 12, 40);
        Assert.Superset(Enum.GetValues<HarbourChatGlyph.Symbol>().Cast<HarbourChatGlyph.Symbol?>().ToHashSet(), said);
        Assert.InRange(deck.Patrons.Count, 4, HarbourCafeDeck.CafeGuestsMax);
    }

    [Fact]
    public void GuestsNeverAppearOrDisappearInThePlayersView()
    {
        Player.Hover(new(16, 0.3f, 20), 0, 0);
        using var held = The.Day.HoldTimer();
        var first = deck.Patrons.ToList();
        Assert.True(Player.Until(() => deck.Present == 0, 130));
        Assert.Equal(first, deck.Patrons);
        Assert.DoesNotContain(first, guest => Geometry.FlatDistance(guest.Node.WorldPosition, new(16, 0, 29.5f)) < 4);

        Player.Hover(new(16, 0.3f, 20), 180, 0);
        Assert.True(Player.Until(() => deck.Present > 0, 3.5));
    }

    [Fact]
    public void AGuestSitsDownEvenIfThePlayerStandsInFrontOfTheChair()
    {
        Player.Hover(new(14, 0.3f, 35), 0, 0);
        Assert.True(Player.Until(() => deck.Patrons.Any(guest => guest.Now == HarbourPatron.Stage.ToTable), 30));
        var comer = deck.Patrons.First(guest => guest.Now == HarbourPatron.Stage.ToTable);
        Player.Hover(comer.Seat.Approach, 0, 0);
        Assert.True(Player.Until(() => comer.Seated, 20));
    }

    [Fact]
    public void GuestsLeaveAtClosingTimeAndComeAgainInTheMorning()
    {
        Player.Hover(new(14, 0.3f, 35), 0, 0);
        Assert.True(Player.Until(() => deck.Patrons.Any(guest => guest.Now == HarbourPatron.Stage.ToTable), 30));
        The.Day.DebugSetHour(22);
        Assert.True(Player.Until(() => !The.Day.IsRunning, 5));
        Player.Wait(6.2);
        Assert.All(deck.Tables, table => Assert.Empty(table.guests));
        Player.Wait(30);
        Assert.Equal(0, deck.Present);

        The.Day.dayPart = DayNightCycle.DayParts.Started;
        Assert.True(Player.Until(() => deck.Tables.Any(table => table.HasSeatedGuest), 30));
    }
}
