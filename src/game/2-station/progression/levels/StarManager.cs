using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The player's stars and level. Stars are saved as soon as they are earned, but only count when they land on the badge. So none are lost
/// if the game is closed while they fly.
/// </summary>
public sealed class StarManager : Component
{
    const string levelKey = "StarLevel";
    const string expKey = "StarLevelExp";
    const int HighestSaved = 999;

    public int level { get; private set; }
    /// <summary>All stars since the first day.</summary>
    public int exp { get; private set; }
    /// <summary>Stars that were earned but are still flying.</summary>
    int flying;
    /// <summary>Stars of the furniture in the player's hands. The saved game still has them, because it has the furniture, too.</summary>
    int lifted;

    /// <summary>The window about new levels.</summary>
    public StarLevelPanel panel = null!;

    int TotalLevelCountToReach => StarLevels.TotalTo(level + 1);
    public int ExpToNextLevel => Math.Max(0, TotalLevelCountToReach - exp);

    protected override void Created()
    {
        level = App.Store.Get(levelKey, 1, 1, HighestSaved);
        exp = Math.Min(App.Store.Get(expKey, 0), StarLevels.TotalTo(HighestSaved));
        Deeds.Tell(new LevelBegan(level));
    }

    protected override void Started()
    {
        foreach (var reached in StarLevelPanel.SavedPendingLevels())
        {
            if (reached >= 2 && reached <= level)
                panel.QueueLevelReward(reached);
        }
        // Stars may have been flying when the game was closed.
        LevelUpWhileEnough();
        SetUI();
    }

    protected override void Update() => panel.ShowNextReward();

    /// <param name="position">Where in the world the stars were earned. Zero means nowhere.</param>
    /// <param name="showUI">True if the player sees the stars fly. Otherwise they land at once.</param>
    /// <param name="uiOrigin">What the stars come from, if it is in a window.</param>
    public void IncreaseExp(int plusExp, Vector3 position = default, string source = "gameplay", bool showUI = true,
        Element? uiOrigin = null)
    {
        if (plusExp < 1)
            return;
        Deeds.Tell(new StarsEarned(plusExp, source));
        flying += plusExp;
        Save(durable: false);
        if (showUI && The.Hud.expGainingCanvas is { IsLive: true } popUp)
            popUp.Open(plusExp, position, uiOrigin);
        else
            Land(plusExp);
    }

    /// <summary>Counts stars that have reached the badge.</summary>
    public void Land(int stars)
    {
        flying -= stars;
        exp += stars;
        LevelUpWhileEnough();
        SetUI();
        Deeds.Tell(new StarsLanded(level, exp, ExpToNextLevel));
    }

    /// <summary>Takes back the stars of a piece of furniture that the player picks up. The level stays the same.</summary>
    public void DecreaseExp(int minusExp)
    {
        exp -= lifted = minusExp;
        SetUI();
    }

    /// <summary>Call this in the batch that places or sells the piece that was picked up.</summary>
    public void SettleLifted()
    {
        lifted = 0;
        Save(durable: true);
    }

    void LevelUpWhileEnough()
    {
        using var _ = StationPreferenceBatch.Begin();
        while (exp >= TotalLevelCountToReach)
            IncreaseLevel();
    }

    void IncreaseLevel()
    {
        Deeds.Tell(new LevelOver(level));
        level++;
        panel.QueueLevelReward(level);
        Save(durable: true);
        Deeds.Tell(new LevelReached(level));
        Deeds.Tell(new LevelBegan(level));
    }

    /// <summary>For developers. Sets the level without giving its rewards.</summary>
    public void JumpToLevel(int target)
    {
        level = Math.Max(target, 1);
        exp = StarLevels.TotalTo(level);
        SetUI();
        Save(durable: true);
    }

    void Save(bool durable)
    {
        App.Store.Set(levelKey, level);
        App.Store.Set(expKey, exp + flying + lifted);
        if (durable)
            StationPreferenceBatch.Save();
        else
            StationPreferenceBatch.SaveSoon();
    }

    void SetUI() => The.Hud.level.Show(level, Math.Max(exp, 0), TotalLevelCountToReach);
}
