using Tollaven.Engine;

namespace Tollaven;

/// <summary>Enable this while a window is disappearing. Keys that the player presses meanwhile take effect once it is gone.</summary>
public sealed class LateKeys : Component
{
    IDisposable? delay;

    protected override void Enabled() => delay = App.Input.DelayKeys();
    protected override void Disabled() => delay?.Dispose();
}
