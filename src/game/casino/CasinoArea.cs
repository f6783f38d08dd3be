using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino next door.</summary>
public sealed class CasinoArea : Area
{
    public override void Reset()
    {
        CasinoSceneTravel.ResetStatics();
        CasinoAudio.Reset();
    }

    public override void SkipLessons(Store store) =>
        store.Set(CasinoIntroCoordinator.StateKey, (int)CasinoIntroCoordinator.StoryState.Complete);
}
