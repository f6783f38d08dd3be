using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets an element, which has no hooks of its own, show the game as it stands at the end of every frame.</summary>
public sealed class EachFrame(Action show) : Component
{
    protected override void LateUpdate() => show();
}
