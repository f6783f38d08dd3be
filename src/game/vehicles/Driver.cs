using Tollaven.Engine;

namespace Tollaven;

/// <summary>Somebody at the wheel, one of the customers' looks.</summary>
static class Driver
{
    public static Node Make(string look)
    {
        var driver = Game.App.Assets.Model($"person_{look}").Make();
        driver.Add(new Animator(Game.App.Assets.Model("people_clips").Clips, new Motion("Drive")));
        if (driver.FindDeep("Shadow") is { } shadow)
            shadow.Active = false;
        return driver;
    }
}
