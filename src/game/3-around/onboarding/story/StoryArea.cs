using Tollaven.Engine;

namespace Tollaven;

/// <summary>The story of the very first launch, and the voice that tells it.</summary>
public sealed class StoryArea : Area
{
    public const string NextPage = "next page";

    public override KeyBinding[] Keys =>
    [
        new(VoiceButton.Action, "U"),
        new(NextPage, "Space", "E", "Return", "Pad A") { In = "story" },
    ];

    public override DebugOption[] DebugOptions =>
        [new("Utilities", "Skip_Story") { Run = () => StoryController.Active?.CloseStoryCanvas() }];

    // Saved games from before this flag existed are past the story. A new game keeps its 0 until the story is finished.
    public override void Reset()
    {
        if (!Game.Store.Has(StoryController.SaveKey))
            Game.Store.Set(StoryController.SaveKey, !Game.Store.IsNew);
    }

    public override void Start(Scene lasting)
    {
        CasinoAudio.Held.While(static () => StoryController.IsPresenting);
        lasting.Add(new Node("Silence before the story")).Run(HoldMusic());
    }

    static IEnumerator<Wait> HoldMusic()
    {
        using var silence = The.Sound.HoldMusic();
        yield return Wait.Until(() => StoryController.StoryFinished);
    }

    public override void SkipLessons(Store store) => store.Set(StoryController.SaveKey, true);
}
