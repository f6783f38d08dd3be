namespace Tollaven;

/// <summary>How far the player has come in the lessons about staff and equipment.</summary>
public static class StationExpansionOnboarding
{
    const string Keys = "StationExpansion.v1.";

    public static bool FirstFuelerHired => Game.Store.Get(Keys + "FuelerHired", false);
}
