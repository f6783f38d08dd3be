using Tollaven.Play;
using Xunit;
using static Tollaven.Furnitures;

namespace Tollaven.Tests;

/// <summary>A test that begins after the first day and the casino's story, at level 6, with all equipment still to buy.</summary>
public abstract class EquipmentLessonTest : LessonTest
{
    protected EquipmentLessonTest() : base(Start.Open)
    {
        The.Stars.JumpToLevel(6);
        EquipmentLessons.Forget(Game.Store);
        Player.Restart();
    }

    protected static StaffRoomOnboardingDoor Door => The.StaffRoomDoor;
    protected static Worker Fueler => Worker.Named(FuelWorker.First.name)!;

    /// <summary>Places a piece on the last free spot for its type, as if the player had done it.</summary>
    protected static void Install(FurnitureTypes type)
    {
        var piece = Make(type);
        var area = PlacementArea.For(type).Last(area => area.FreeSpots(piece).Count > 0 && !HarbourMarket.Serves(area.space.Centre));
        area.Take(piece, area.FreeSpots(piece)[^1]);
    }

    /// <summary>Checks which title the helper shows half a second later.</summary>
    protected void AssertSays(string title)
    {
        Player.Wait(0.5);
        Assert.Equal(title, Lesson);
    }
}
