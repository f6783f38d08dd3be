using Xunit;

namespace Tollaven.Tests;

/// <summary>A test that goes to the casino.</summary>
public abstract class CasinoTest : StationTest
{
    protected static CasinoCrowd Crowd => Place.Current!.Get<CasinoCrowd>()!;

    protected void Travel(bool exit)
    {
        CasinoSceneTravel.Travel(exit);
        Arrive(inside: !exit);
    }

    protected void Arrive(bool inside)
    {
        Assert.True(Player.Until(() => !CasinoSceneTravel.IsTravelling, 10));
        Assert.Equal(inside, CasinoSceneTravel.IsInside);
    }
}
