/*
 * Queues level rewards and shows them one at a time in a single reused window. QueueLevelReward
 * puts a level both in the queue and in the store. ShowNextReward opens the window for the first
 * one, and Leave goes on to the next until the queue is empty. The stored list, not the queue,
 * decides what is still owed: a level leaves it only in Grant, so a gift that was passed over
 * stays saved.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Celebrates a new level: what it pays and what can be ordered from now on. Gifts that were not taken come back with the next start.</summary>
public sealed class StarLevelPanel : GiftWindow
{
    const string PendingRewardsKey = "StarLevel.PendingRewards";
    const float Low = 600, High = 900;
    const float TileWidth = 190;

    readonly Queue<int> pendingRewards = [];
    readonly Label levelText, unlockCaption;
    readonly Element unlocks;
    readonly Row tiles;
    readonly GiftCard moneyCard;
    int currentRewardLevel;

    public StarLevelPanel() : base("level_up_reward", "LEVEL UP!", new(1000, High), "Star_level_ upgrade_ x2")
    {
        levelText = new Label("", StationUITheme.Text(TextRole.Title, light: true, size: 96)) { Margin = new(0, 12, 0, 0), Verbatim = true };
        Gifts.Add(new Element("Level") { Grow = 1, Content = { new PictureView(StationUITheme.Icon("LevelStar")) { Sizing = Sizing.Visible }, levelText } });
        moneyCard = AddGift("Cash");
        unlockCaption = new Label("", StationUITheme.Text(TextRole.Action)) { Height = 44 };
        tiles = new Row("Unlocked") { Gap = 16, Padding = new(4, 0, 4, 10), Along = 0.5f };
        unlocks = Content.Add(new Column("Unlocks") { Gap = 12, Grow = 1, Content = { unlockCaption, new Scroll(tiles) { Grow = 1 } } });
        Buttons.Order = Content.Children.Count;
    }

    public void QueueLevelReward(int level)
    {
        // A level that is waiting or was the last one shown is not queued again. The field starts
        // at 0, which is no saved level.
        if (pendingRewards.Contains(level) || level == currentRewardLevel)
            return;
        pendingRewards.Enqueue(level);
        SetRewardSaved(level, pending: true);
    }

    // saved as "4,5"

    public static IEnumerable<int> SavedPendingLevels() => Game.Store.Get(PendingRewardsKey, "").Split(',')
        .Select(text => int.TryParse(text, out var level) ? level : 0).Where(level => level > 0).Distinct().ToList();

    static void SetRewardSaved(int level, bool pending)
    {
        // Taking the level out first keeps it from being listed twice. From "4,5", settling 4
        // leaves "5", and adding 4 again gives "5,4".
        var levels = SavedPendingLevels().Where(each => each != level);
        Game.Store.Set(PendingRewardsKey, string.Join(',', pending ? levels.Append(level) : levels));
        StationPreferenceBatch.Save();
    }

    /// <summary>Asked again and again: the player is told of a new level as soon as nothing else has his attention.</summary>
    public void ShowNextReward()
    {
        // Nothing is dequeued while something is in the way, so the level waits for a later call.
        if (pendingRewards.Count == 0 || OnboardingModalScope.AnyModalOpen || BootGame.PreparingStation || SimulationSceneComponents.Instance!.dayNightCycle.IsChanging)
            return;
        Present(pendingRewards.Dequeue());
        Open();
    }

    void Present(int level)
    {
        // Grant pays for the level noted here, so it has to match what the card shows.
        currentRewardLevel = level;
        levelText.Text = $"{level}";
        moneyCard.Amount = StationCurrencyFormatter.Signed(StarLevels.To(level).money);
        // The tiles of the level shown before would otherwise stay in the row.
        tiles.DestroyChildren();
        foreach (var item in Catalogue.Items)
        {
            if (item.levelToOrder == level)
                tiles.Add(Tile(item));
        }
        // A level that unlocks nothing hides the whole section, and the frame shrinks from 900 to
        // 600.
        unlocks.Active = tiles.Children.Count > 0;
        unlockCaption.Text = $"UNLOCKED AT LEVEL {level}";
        Frame.Height = unlocks.Active ? High : Low;
        SoundManager.PlayEffect(Sounds.levelUp);
    }

    static Column Tile(OrderItemData item) => new Column("Unlocked item")
    {
        Width = TileWidth,
        Padding = new(10, 14, 10, 14),
        Gap = 6,
        Content =
        {
            new PictureView(Game.App.Assets.Picture(item.picture)) { Sizing = Sizing.Visible, Grow = 1 },
            new Label(item.DisplayName, StationUITheme.Text(TextRole.Caption)) { Height = 34 },
        },
    }.On(Style.Card);

    protected override void Grant(int times)
    {
        // Pays only while the level is still saved as pending, so a second call for the same level
        // gives nothing.
        if (!SavedPendingLevels().Contains(currentRewardLevel))
            return;
        // Struck off before the money is added. The card shows the single amount, and times
        // multiplies it: 500 with times 2 pays 1000.
        SetRewardSaved(currentRewardLevel, pending: false);
        SimulationGameComponents.Instance!.moneyManager.IncreaseMoneyAndWrite(StarLevels.To(currentRewardLevel).money * times, default,
            showUI: true, showInDayStatistics: true, times == 2 ? "level_reward_ad" : "level_reward", moneyCard.Picture);
    }

    protected override void Leave()
    {
        // With more levels waiting, the open window is refilled instead of closed.
        if (pendingRewards.TryDequeue(out var next))
            Present(next);
        else
            base.Leave();
    }
}
