using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class CasinoHostTests : StationTest
{
    static readonly Vector3 Doorstep = CasinoHostWalkTests.Doorstep, Forecourt = new(-9, 0, -15.5f);

    static CasinoHostActor Spawn(Vector3 place) => CasinoHostActor.Spawn(place, 0, The.Player.playerCamera);

    [Fact]
    public void TheOwnerWaitsForAPlayerWhoFallsBehindButNotForOneAhead()
    {
        var (host, follower) = (Spawn(Forecourt + new Vector3(2, 0, 0)), Station.Add(new Node().At(Forecourt)));
        var walk = host.Run(host.LeadTo(Doorstep, follower, CasinoIntroRoute.FindDoor(Station, exit: false)));
        Player.Wait(70); // longer than the whole walk may take
        var waitsAt = host.Node.WorldPosition;
        Assert.InRange(Geometry.FlatDistance(waitsAt, Forecourt), 9, 9.3f);
        Assert.Equal("Beckon", host.Get<Animator>()!.State);

        follower.Position = Vector3.Lerp(waitsAt, Forecourt, 0.75f);
        Player.Wait(1);
        Assert.Equal(waitsAt, host.Node.WorldPosition);
        follower.Position = Vector3.Lerp(waitsAt, Forecourt, 0.6f);
        Player.Wait(6);
        Assert.InRange(Geometry.FlatDistance(host.Node.WorldPosition, follower.Position), 9, 9.3f);
        Assert.False(walk.IsDone);

        follower.Position = Doorstep + new Vector3(0.5f, 0, 1);
        Assert.True(Player.Until(() => walk.IsDone, 40));
        Assert.True(host.ArrivedAtEscortDestination);
    }

    [Fact]
    public void TheMarketsDoorOpensForTheOwner()
    {
        var (host, door) = (Spawn(new(4, 0, -15.5f)), Station.InChildren<MarketDoor>().First());
        Assert.False(door.IsOpen);
        var walk = host.Run(host.Approach(new(-0.9f, 0.42f, -5)));
        Assert.True(Player.Until(() => host.Node.WorldPosition.Z > -9.5f, 10));
        Assert.True(door.IsOpen);
        Assert.True(Player.Until(() => walk.IsDone, 10));
        Assert.False(host.MovementFailed || host.ArrivedAtEscortDestination);
    }

    [Fact]
    public void TheOwnerGivesUpWithoutAPathAndStopsWhenThePlayerTravels()
    {
        var host = Spawn(Forecourt + new Vector3(2, 0, 0));
        host.Run(host.Approach(new(60, 0, 9.5f))); // inside the casino's building
        Player.Wait(0.1);
        Assert.True(host.MovementFailed);

        host.Run(host.Approach(Doorstep));
        Player.Wait(1);
        Assert.True(host.IsMovingToDestination);
        Player.Travel(exit: false);
        Assert.False(host.IsMovingToDestination || host.MovementFailed);
    }

    [Fact]
    public void AClickTakesTheOwnersCardOnceAndOnlyWhileHisArmIsOut()
    {
        var (host, taken) = (Spawn(Forecourt + new Vector3(2, 0, 0)), 0);
        using var cursor = Player.App.Input.FreeCursor();
        Player.Wait(1);
        Player.Aim(host.ConversationLookPoint);
        host.OfferInvitation(() => taken++);
        Player.Wait(0.65);
        Player.Click(Card());
        Player.Wait(0.5);
        Player.Click(Card() - new Vector2(400, 0));
        Player.Drag(Card() - new Vector2(40, 0), Card());
        Assert.Equal((0, true), (taken, host.IsOffering));

        Player.Click(Card());
        Player.Wait(1);
        host.OfferInvitation(() => taken++);
        Player.Wait(1);
        Assert.Equal((1, false), (taken, host.IsOffering));

        Vector2 Card() => Player.App.Look.Camera.ToScreen(host.InvitationWorldPosition).AsVector2();
    }

    [Fact]
    public void TheTrailLeadsAroundTheMarketAndFollowsThePlayer()
    {
        var (guide, door) = (CasinoGuidePath.Create(Station), new Vector3(47, 0, 9.5f));
        guide.Show(The.Player.player, The.Player.playerCamera, door, reach: true);
        Player.WalkTo(new(-0.9f, 0.42f, -5));
        Player.Wait(0.3);
        Assert.InRange(Geometry.FlatDistance(guide.Trail[0], The.Player.Feet), 0, 0.4f);
        Assert.InRange(Geometry.FlatDistance(guide.Trail[^1], door), 0, 0.3f);
        Assert.Contains(guide.Trail, point => point.Z < -9);
    }
}
