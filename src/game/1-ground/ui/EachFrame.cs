using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Calls an action at the end of every frame. Elements use it to show the current state, because they have no update methods.
/// </summary>
public sealed class EachFrame(Action show) : Component
{
    protected override void LateUpdate() => show();
}
