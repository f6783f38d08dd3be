namespace Tollaven;

/// <summary>The story lies over the station until the player has read it to its end once.</summary>
static class StationStory
{
    public static void Build(Station station)
    {
        if (!StoryController.StoryFinished)
            station.Scene.Add(StoryController.Make());
    }
}
