using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The player's stars and his level. Each level unlocks something. Stars are saved when they are earned and count when they land, so
/// none is lost on its way.
/// </summary>
public sealed class StarManager : Component
{
    const string levelKey = "StarLevel";
    const string expKey = "StarLevelExp";
    const int HighestSaved = 999;

    public int level { get; private set; }
    /// <summary>All stars since the first day.</summary>
    public int exp { get; private set; }
    /// <summary>Stars that are earned and still in the air.</summary>
    int flying;
    /// <summary>Stars of the piece in the player's hands. The saved game keeps both: there it still stands.</summary>
    int lifted;

    /// <summary>Shows what a level brings, once the station has it.</summary>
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
        // The last stars may have been on their way when the game was closed.
        LevelUpWhileEnough();
        SetUI();
    }

    protected override void Update() => panel.ShowNextReward();

    /// <param name="position">Where in the world they were earned; zero is nowhere.</param>
    /// <param name="showUI">The player sees them fly.</param>
    /// <param name="uiOrigin">What they come from, if it lies in a window.</param>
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

    /// <summary>Stars have reached the badge.</summary>
    public void Land(int stars)
    {
        flying -= stars;
        exp += stars;
        LevelUpWhileEnough();
        SetUI();
        Deeds.Tell(new StarsLanded(level, exp, ExpToNextLevel));
    }

    /// <summary>Takes stars back for a piece of furniture that is lifted. What was unlocked stays.</summary>
    public void DecreaseExp(int minusExp)
    {
        exp -= lifted = minusExp;
        SetUI();
    }

    /// <summary>That piece stands again, or is sold. Called in the batch that saves this.</summary>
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

    /// <summary>For developers: a level without its gifts.</summary>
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
