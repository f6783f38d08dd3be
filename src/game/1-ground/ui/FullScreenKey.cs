using Tollaven.Engine;

namespace Tollaven;

/// <summary>F11 and Alt+Return switch full screen on and off. The game remembers it for the next start.</summary>
public sealed class FullScreenKey : Component
{
    const string Key = "fullScreen";

    protected override void Created() => App.FullScreen = App.Store.Get(Key, false);

    protected override void Update()
    {
        if (App.Input.WasPressed("F11") || App.Input.WasPressed("Alt+Return"))
            App.FullScreen = !App.FullScreen;
        // The settings and the system can change it, too.
        if (App.Store.Get(Key, false) == App.FullScreen)
            return;
        App.Store.Set(Key, App.FullScreen);
        StationPreferenceBatch.Save();
    }
}
