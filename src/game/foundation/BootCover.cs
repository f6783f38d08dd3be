using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player sees until the station is ready.</summary>
public sealed class BootCover() : Canvas("Loading cover")
{
    public void Show(float progress, string label, bool number = true) { }
}
