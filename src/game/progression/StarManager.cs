using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's level. Each one unlocks something.</summary>
public sealed class StarManager : Component
{
    const string levelKey = "StarLevel";

    public int level;

    protected override void Created() => level = App.Store.Get(levelKey, 1);
}
