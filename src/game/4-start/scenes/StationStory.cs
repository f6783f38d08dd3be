namespace Tollaven;

/// <summary>Shows the story over the station, until the player has read it to the end once.</summary>
static class StationStory
{
    public static void Build(Station station)
    {
        if (!StoryController.StoryFinished)
            station.Scene.Add(StoryController.Make());
    }
}
