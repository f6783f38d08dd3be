using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells the story at the very first launch, page by page. The player and the day's timer wait until it ends.</summary>
public sealed class StoryController : Singleton<StoryController>
{
    public const string SaveKey = "FirstStoryFinished";

    readonly StationOnboardingVoice voice;
    readonly StoryBook book;
    Hold? holds;

    StoryController()
    {
        voice = new(() => currentStepIndex, () => IsOpen && Page.IsReadAloud ? Page.Words : null, Sounds.murmurStoryteller);
        book = new(voice, JumpToStep);
    }

    public int currentStepIndex { get; private set; }

    public static bool IsPresenting => Active is { IsLive: true };
    public static bool StoryFinished => Game.Store.Get(SaveKey, false);

    StoryPage Page => StoryPages.All[currentStepIndex];
    static bool IsOpen => !StationOpening.PreparingStation && !StoryFinished;

    public static Node Make()
    {
        var story = new StoryController();
        story.book.Add(story);
        story.book.Add(story.voice);
        story.book.Show(0);
        return story.book;
    }

    protected override void Started()
    {
        OnboardingModalScope.Watch(book, "story");
        holds = Hold.All(The.Player.playerScript.Hold(), The.Hud.Hide(), The.Day.HoldTimer());
    }

    // The book hides the town, so it isn't drawn.
    protected override void Update()
    {
        if (!StationOpening.PreparingStation)
            App.Look.ShowsWorld = StoryFinished;
    }

    protected override void Disabled()
    {
        holds?.Dispose();
        App.Assets.Forget(StoryBook.Files);
    }

    void JumpToStep()
    {
        if (!IsOpen)
            return;
        if (currentStepIndex == StoryPages.All.Length - 1)
        {
            CloseStoryCanvas();
            return;
        }
        book.Show(++currentStepIndex);
        if (Page.Cue is { } cue)
            SoundManager.PlayEffect(cue);
    }

    public void CloseStoryCanvas()
    {
        App.Store.Set(SaveKey, true);
        StationPreferenceBatch.Save();
        book.Close();
    }
}
