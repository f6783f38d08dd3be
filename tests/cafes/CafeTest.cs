using System.Numerics;
using Tollaven.Engine;
using Xunit;
using static Tollaven.HarbourPatron;

namespace Tollaven.Tests;

/// <summary>Base class of tests that watch the guests of a café.</summary>
public abstract class CafeTest : StationTest
{
    /// <summary>
    /// Watches a café on a day that doesn't end, and returns how many visits were completed. Fails if a guest leaves without having sat
    /// down, or walks through furniture.
    /// </summary>
    protected int Watch(Cafe cafe, double seconds, int guestsMax, Action? alsoCheck = null)
    {
        using var held = The.Day.HoldTimer();
        var (visits, haveSat) = (0, new Dictionary<HarbourPatron, bool>());
        for (var tick = 0; tick < seconds * 10; tick++)
        {
            Player.Wait(0.1);
            Assert.InRange(cafe.Present, 0, guestsMax);
            foreach (var guest in cafe.Patrons)
            {
                if (guest.Away && haveSat.Remove(guest, out var sat))
                {
                    Assert.True(sat, $"{guest.Node.Name} never got to {guest.Seat}.");
                    visits++;
                }
                if (guest.Away)
                    continue;
                haveSat[guest] = guest.Seated || haveSat.GetValueOrDefault(guest);
                Assert.True(guest.Seated || guest.Says == null);
                if (guest is { Seated: true, Seat.IsStanding: false })
                    Assert.True(Vector3.Distance(guest.Node.WorldPosition, guest.Seat.Place) < 0.01f);
                if (guest.Now is Stage.ToTable or Stage.Leaving)
                    AssertKeepsOffTheFurniture(cafe, guest.Node);
            }
            alsoCheck?.Invoke();
        }
        return visits;
    }

    protected static void AssertKeepsOffTheFurniture(Cafe cafe, Node walker)
    {
        var place = walker.WorldPosition;
        foreach (var table in cafe.Tables)
        {
            Assert.True(Geometry.FlatDistance(place, table.Centre) > 0.5f, $"{walker.Name} walks through a table at {place}.");
            Assert.False(table.seats.Any(seat => !seat.IsStanding && Geometry.FlatDistance(place, seat.Place) < 0.3f),
                $"{walker.Name} walks through a chair at {place}.");
        }
    }
}
