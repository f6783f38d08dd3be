namespace Tollaven;

/// <summary>The shipping settings, and the interfaces to services outside the game.</summary>
public sealed class ServicesArea : Area
{
    public override void Reset() => Services.Reset();
}
