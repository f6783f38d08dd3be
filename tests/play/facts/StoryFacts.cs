namespace Tollaven.Play;

sealed class StoryFacts : IFacts
{
    public Fact[] All => [new("storypage", _ => StoryController.Active?.currentStepIndex + 1 ?? 0)];
}
