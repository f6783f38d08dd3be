using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps something flat in the world parallel to the screen.</summary>
public sealed class UILookCamera : Component
{
    protected override void LateUpdate() => Node.WorldRotation = App.Look.Camera.Turn;
}
