namespace Tollaven;

/// <summary>The story of the very first launch, and the voice that tells it.</summary>
public sealed class StoryArea : Area
{
    public override KeyBinding[] Keys => [new(VoiceButton.Action, "M")];
}
