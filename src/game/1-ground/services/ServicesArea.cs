namespace Tollaven;

/// <summary>The settings of whoever ships the game, and the stand-ins that answer for the world outside.</summary>
public sealed class ServicesArea : Area
{
    public override void Reset() => Services.Reset();
}
