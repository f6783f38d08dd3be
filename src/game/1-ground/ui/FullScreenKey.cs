using Tollaven.Engine;

namespace Tollaven;

/// <summary>F11, or Alt and Return, as everywhere. The game opens again the way it was left.</summary>
public sealed class FullScreenKey : Component
{
    const string Key = "fullScreen";

    protected override void Created() => App.FullScreen = App.Store.Get(Key, false);

    protected override void Update()
    {
        if (App.Input.WasPressed("F11") || App.Input.WasPressed("Alt+Return"))
            App.FullScreen = !App.FullScreen;
        // The settings change it, too, and so does the system.
        if (App.Store.Get(Key, false) == App.FullScreen)
            return;
        App.Store.Set(Key, App.FullScreen);
        StationPreferenceBatch.Save();
    }
}
