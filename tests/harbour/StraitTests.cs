using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StraitTests : StaffTest
{
    static readonly string[] berths = ["boat-berth-1", "boat-berth-2", "boat-berth-3", "boat-berth-4"];
    static readonly string[] decks = ["quay", "west-pier", "east-pier", "fuel-dock"];

    /// <summary>
    /// If the dock isn't served, its first boat never leaves and all others queue up behind it, so the line becomes as long as possible.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BoatsReachEveryBerthAndTouchNeitherAPierNorEachOther(bool isDockServed)
    {
        using var endlessDay = The.Day.HoldTimer();
        StationExpansions.Grant(StraitArea.Id);
        var (dock, plan) = (MarinaFuelDock.Active!, SitePlan.Read(Player.App.Assets));
        var (visits, longest) = (0, 0);
        var piers = decks.Select(plan.Area).Select(deck => deck with { Least = deck.Least.Flat(-5) }).ToList();
        Player.Stepped = () =>
        {
            var boats = ActiveSet<StraitBoat>.Snapshot([]);
            foreach (var boat in boats)
            {
                Assert.DoesNotContain(Outline(boat), point => piers.Exists(pier => pier.Contains(point)));
                Assert.DoesNotContain(boats, other => other != boat && Touch(boat, other));
            }
            foreach (var customer in dock.line.Skip(isDockServed ? 0 : 1).Where(each => each.stage == MarinaBoat.Stage.Waiting))
                customer.CastOff();
            longest = Math.Max(longest, dock.line.Count);
        };
        dock.Run(Call());
        Assert.True(Until(() => visits == berths.Length, 330), $"Only {visits} came and left.");
        Assert.True(isDockServed || longest >= 4, "The dock's line never reached back to the piers.");

        IEnumerator<Wait> Call()
        {
            yield return Wait.Seconds(70);
            foreach (var berth in berths)
            {
                var boat = StraitBoat.Make(StraitBoat.Chance.Pick(BoatKind.Callers));
                var trip = boat.Add(new BerthTrip(plan.Spot(berth)));
                Station.Add(boat.Node);
                yield return Wait.For(trip.SailIn());
                dock.Run(Stay(trip));
            }
        }

        IEnumerator<Wait> Stay(BerthTrip trip)
        {
            yield return Wait.Seconds(8);
            yield return Wait.For(trip.CastOff());
            yield return Wait.Until(() => trip.IsDestroyed);
            visits++;
        }
    }

    static IEnumerable<Vector3> Outline(StraitBoat boat) =>
        from side in (float[])[-0.95f, 0.95f]
        from along in (float[])[-1, -0.5f, 0, 0.5f, 1]
        select boat.Node.ToWorld(new(along == 1 ? 0 : side * boat.HalfBeam, 0, along * boat.HalfLength));

    static bool Touch(StraitBoat one, StraitBoat other) =>
        Vector3.Distance(one.Node.Position, other.Node.Position) < 20 && Outline(one).Select(other.Node.ToLocal)
            .Any(point => MathF.Abs(point.X) < other.HalfBeam && MathF.Abs(point.Z) < other.HalfLength);

    [Fact]
    public void TheRailsStopThePlayerButNotTheirAim()
    {
        Debug("level", "22");
        var sign = Player.PlaceOf("lot-boat_fuel-sign");
        Player.WalkTo(new(26, 0, 47));
        Player.Aim(sign with { Y = 2.8f });
        Player.Step();
        Assert.NotNull(The.Player.rayController.interactableObjectLooking);
        Player.Hold("W", 1);
        Assert.InRange(The.Player.Feet.X, 24.5f, 26);
    }

    [Fact]
    public void ThePlayerCannotWalkThroughTheGapsInTheRails()
    {
        StationExpansions.Grant(StraitArea.Id);
        foreach (var (x, z, yaw) in ((float, float, float)[])[(-8.4f, 49.3f, 270), (-8.4f, 49.3f, 90), (3.8f, 49.3f, 270),
            (3.8f, 49.3f, 90), (28.5f, 58.5f, 0)])
        {
            Player.WalkTo(new(x, 0, z));
            Player.Look(yaw, 0);
            Player.Hold("W", 2);
            var stands = The.Player.Feet;
            Assert.True(Geometry.FlatDistance(stands, new(x, 0, z)) < 1.5f && stands.Y > 0, $"The player came to {stands}.");
        }
    }
}
