using Tollaven.Engine;

namespace Tollaven;

/// <summary>On while a window is on its way out of sight: what the player presses meanwhile counts once it is gone.</summary>
public sealed class LateKeys : Component
{
    IDisposable? delay;

    protected override void Enabled() => delay = App.Input.DelayKeys();
    protected override void Disabled() => delay?.Dispose();
}
