using Tollaven.Engine;

namespace Tollaven;

/// <summary>The way to the casino and out of it.</summary>
public static class CasinoIntroRoute
{
    public static CasinoDoor? FindDoor(Scene scene, bool exit) =>
        scene.InChildren<CasinoDoor>().FirstOrDefault(door => door.IsLive && door.IsExit == exit);
}
