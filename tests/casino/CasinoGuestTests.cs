using System.Numerics;
using Tollaven.Engine;
using Xunit;
using static Tollaven.CasinoCrowd;

namespace Tollaven.Tests;

public sealed class CasinoGuestTests : StationTest
{
    static CasinoCrowd Crowd => Place.Current!.Get<CasinoCrowd>()!;

    [Theory]
    [InlineData(true, 6)]
    [InlineData(false, 8)]
    public void GuestsAreAlreadyPlayingWhenThePlayerArrives(bool low, int guests)
    {
        Player.App.Look.Quality = low ? Quality.Low : Quality.High;
        Player.Travel(exit: false);
        Assert.Equal([.. Enumerable.Repeat(Phase.Playing, guests - 3), Phase.Roaming, Phase.Roaming, Phase.Roaming],
            Crowd.Visitors.Select(guest => guest.phase));
        Assert.Same(Crowd.Stations[12], Crowd.Visitors[0].station);
        Assert.True(Crowd.Visitors[2].station!.lounge);
        Assert.All(Crowd.Stations, station => Assert.True(Geometry.FlatDistance(station.point!.Value, station.approach) < 0.3f));
        Assert.DoesNotContain(Crowd.Stations,
            station => station.seat is { } seat && Place.Current!.Map.IsFree(seat, CasinoPatronView.Gait));
    }

    [Fact]
    public void GuestsComeAndGoWithoutGettingStuck()
    {
        Player.App.Look.Quality = Quality.High;
        Player.Travel(exit: false);
        var (cash, guests) = (The.Cash.currencyAmount, Crowd.Visitors);
        var (before, treads) = (new Vector3[guests.Count], new int[guests.Count]);
        HashSet<object> seen = [];
        for (var tick = 0; tick < 2400; tick++)
        {
            Player.Wait(0.25);
            foreach (var (i, guest) in guests.Index())
            {
                seen.Add(guest.phase);
                if (guest.view.IsGesturing)
                    seen.Add(guest.view.Gesture);
                var steps = guest.view.IsLive && guest.view.Get<Animator>()!.State is "Walking" or "Stepping";
                treads[i] = steps && Vector3.Distance(before[i], guest.Position) < 0.03f ? treads[i] + 1 : 0;
                before[i] = guest.Position;
                Assert.True(treads[i] < 4, $"{guest.view.Node.Name} walks on the spot at {guest.Position}.");
                Assert.True(guest.walk.stalledFor < 8, $"{guest.view.Node.Name} is stuck at {guest.Position}.");
                Assert.Equal(guest.station == null ? 0 : 1, Crowd.Stations.Count(station => station.owner == guest));
                if (guest.view is { IsSeated: true, IsChangingSeat: false })
                    Assert.True(Vector3.Distance(guest.station!.seat!.Value, guest.Position) < 0.01f);
            }
        }
        Assert.All(Enum.GetValues<Phase>(), phase => Assert.Contains(phase, seen));
        Assert.All(Enum.GetValues<CasinoPatronView.Gestures>(), gesture => Assert.Contains(gesture, seen));
        Assert.Equal((cash, 0), (The.Cash.currencyAmount, The.Chips.currencyAmount));
    }

    [Fact]
    public void TheWheelSpinsOnWhenAnotherGuestBetsOrGetsUp()
    {
        Player.Travel(exit: false);
        var places = Crowd.Stations.Where(station => station.game?.Get<RouletteGame>() != null).ToList();
        var rotor = places[0].game!.Part("Rotor");
        var before = rotor.Rotation.Yaw();
        Action[] deeds = [() => places[0].BeginVisual(3, false), () => places[1].BeginVisual(3, false), places[0].CancelVisual];
        foreach (var deed in deeds)
        {
            deed();
            for (var frame = 0; frame < 40; frame++)
            {
                Player.App.Step(1 / 60.0);
                Assert.InRange(MathF.Abs(Geometry.AngleTo(before, rotor.Rotation.Yaw())), 0, 13);
                before = rotor.Rotation.Yaw();
            }
        }
    }

    [Fact]
    public void ThePlayerCanTakeAMachineFromAGuestUnlessItIsReserved()
    {
        Player.App.Look.Quality = Quality.High;
        Player.Travel(exit: false);
        Assert.All(Crowd.Stations.Where(station => station.display != null),
            station => Assert.Equal(!station.npcOnly, station.game!.Get<InteractableObject>()!.ConditionForFrame));

        CasinoCrowd.Station? taken = null;
        Assert.True(Player.Until(() =>
            (taken = Crowd.Stations.FirstOrDefault(station => station is { npcOnly: false, display.IsSpinning: true })) != null, 300));
        var guest = taken!.owner!;
        taken.game!.Get<InteractableObject>()!.Interact();
        Assert.False(taken.display!.Active);
        Player.Wait(0.25);
        Assert.False(guest.view.IsSeated);
        Player.Wait(1.2);
        Assert.False(Player.Until(() => taken.owner != null || taken.display.Active, 60));
    }

    [Fact]
    public void AGuestWaitsForAPlayerInTheWayAndThenWalksAroundThem()
    {
        Player.Travel(exit: false);
        // The player stays at the point of arrival, where everybody who comes in has to pass.
        Visitor? guest = null;
        static bool Waits(Visitor each) => each is { walk.yields: true, phase: Phase.Arriving };
        Assert.True(Player.Until(() => (guest = Crowd.Visitors.FirstOrDefault(Waits)) != null, 1500));
        var (waits, nearest) = (guest!.Position, float.MaxValue);
        Player.Wait(0.8);
        Assert.Equal((waits, "Idle"), (guest.Position, guest.view.Get<Animator>()!.State));
        Player.Stepped = () => nearest = MathF.Min(nearest, Geometry.FlatDistance(guest.Position, The.Player.player.WorldPosition));
        Assert.True(Player.Until(() => guest.walk.detouring, 3));
        Assert.True(Player.Until(() => guest.phase == Phase.Playing, 35));
        Assert.True(nearest > 1.6f, $"The guest came within {nearest} m.");
    }

    [Fact]
    public void TheCasinoIsOnlyHeardInsideAndAtItsDoor()
    {
        bool Heard(Sound sound) => Player.App.Audio.Playing.Any(speaker => speaker.Recording == Player.App.Assets.Recording(sound.Clip));
        CasinoIntro.State = CasinoIntro.StoryState.Invitation;
        Assert.False(Player.Until(() => Heard(Sounds.casinoMurmur) || Sounds.casinoFanfares.Any(Heard), 16));
        The.Player.playerScript.PlaceAt(new(43, 0, 9.5f), 90);
        Assert.True(Player.Until(() => Heard(Sounds.casinoMurmur) && Sounds.casinoFanfares.Any(Heard), 3.6));
        Player.Travel(exit: false);
        Assert.True(Player.Until(() => Heard(Sounds.casinoMurmur) && Sounds.casinoFarFanfares.Any(Heard), 16));
    }
}
