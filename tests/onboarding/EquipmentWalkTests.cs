using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class EquipmentWalkTests : EquipmentLessonTest
{
    static bool HasLearnedAll => Game.Store.Get("StationExpansion.v1.FreezerPlaced", 0) == 1
        && Game.Store.Get("StationExpansion.v1.ShelfPlaced", 0) == 1;

    public EquipmentWalkTests()
    {
        SetCash(2000);
        FillTanks();
        Debug("Fill_Shelves");
        Player.Wait(0.1);
        Player.Restart();
    }

    [Fact]
    public void NothingIsBoughtTwiceWhenThePowerFailsAtEveryInstruction()
    {
        HashSet<(string, string)> seen = [];
        while (!HasLearnedAll)
        {
            FollowUntil(() => HasLearnedAll || Lesson != "" && seen.Add((Tutorial, Lesson)));
            Player.LosePower();
        }
        Assert.Equal(["Freezer", "Fueler", "Pump", "Shelf", "Storage"], seen.Select(each => each.Item1).Distinct().Order());
        Assert.Equal((2, 200, 4), (ActiveSet<Pump>.Count(), The.Fuel.fuelCapacity, Cabinets.Count));
        Assert.Equal((0, 0), (ActiveSet<FurnitureBox>.Count(), The.Orders.orderManager.orders.Count));
        AssertSays("");
    }

    [Fact]
    public void EveryInstructionReadsWellInEveryLanguage()
    {
        HashSet<string> seen = [""];
        while (!HasLearnedAll)
        {
            FollowUntil(() => HasLearnedAll || seen.Add(Lessons.Guidance.Presentation.helper.Body));
            AssertReadsWell();
        }
        Assert.All(seen, body => Assert.True(Loc.Has(body), body));
    }

    [Fact]
    public void AFidgetNeverGetsStuck()
    {
        var fidget = new Fidget(Player);
        HashSet<(string, string)> seen = [];
        while (!HasLearnedAll)
        {
            SetCash(2000);
            FollowUntil(() => HasLearnedAll || Lesson != "" && seen.Add((Tutorial, Lesson)), 400);
            fidget.FoolAround();
            The.Orders.orderCartManager.ClearOrders(); // cabinets left in the cart would take up the freezer's room
        }
    }
}
