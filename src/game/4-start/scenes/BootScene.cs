using Tollaven.Engine;

namespace Tollaven;

/// <summary>The first scene: the loading screen, and <see cref="BootGame"/>, which opens the station behind it.</summary>
public static class BootScene
{
    public static void Open(App app)
    {
        var scene = app.World.Add(new Scene("Boot"));
        var cover = scene.Add(new BootCover());
        scene.Add(new Node(nameof(BootGame))).Add(new BootGame(cover, StationScene.Name, StationScene.Build));
        scene.Open();
    }
}
