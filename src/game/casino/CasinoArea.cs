/*
 * Hooks the casino into the game's common reset, lesson skipping and debug options.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino next door.</summary>
public sealed class CasinoArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Casino", "story")
        {
            Value = () => (int)CasinoIntroCoordinator.State,
            SetNumber = state => CasinoIntroCoordinator.State = (CasinoIntroCoordinator.StoryState)state,
        },
    ];

    public override void Reset()
    {
        CasinoSceneTravel.ResetStatics();
        CasinoAudio.Reset();
    }

    /// <summary>
    /// Stores 4, the number of Complete, under the same key that HasCompleted reads and compares,
    /// so the story counts as finished.
    /// </summary>
    public override void SkipLessons(Store store) =>
        store.Set(CasinoIntroCoordinator.StateKey, (int)CasinoIntroCoordinator.StoryState.Complete);
}
