using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Celebrates a new level. Shows the reward and everything that is now unlocked. Rewards that weren't collected are offered again at the
/// next start.
/// </summary>
public sealed class StarLevelPanel : GiftWindow
{
    const string PendingRewardsKey = "StarLevel.PendingRewards";
    const float Wide = 1000, Widest = 1500, Low = 512, High = 860;
    const float TileWidth = 200, TileGap = 14, BesideTiles = 66;

    static readonly Vector2[] glintPlaces = [new(-150, -70), new(128, -92), new(160, 58), new(-122, 88)];

    readonly Queue<int> pendingRewards = [];
    readonly List<Glint> glints = [];
    readonly Label levelText, unlockCaption;
    readonly Element rays, badge, unlocks;
    readonly Row tiles;
    readonly GiftCard moneyCard;
    Routine? celebrating;
    int currentRewardLevel;

    public StarLevelPanel() : base("level_up_reward", "LEVEL UP!", new(Wide, High), coverage: 0.84f, "Star_level_ upgrade_ x2")
    {
        levelText = new Label("", StationUITheme.Text(TextRole.Title, light: true, size: 96))
        { Margin = new(0, 12, 0, 0), Verbatim = true };
        rays = new Rays(12, "#FFC94066") { Anchor = Anchor.Centre, Size = new(310) };
        badge = new Element { Margin = 12, Content = { new IconView("LevelStar"), levelText } };
        var level = Gifts.Add(new Element("Level") { Width = 450, Content = { rays, badge } });
        foreach (var place in glintPlaces)
            glints.Add(level.Add(new Glint(58) { Anchor = Anchor.Centre, Offset = place }));
        moneyCard = AddGift("Cash");
        unlockCaption = new Label("", StationUITheme.Text(TextRole.Action)) { Height = 44 };
        tiles = new Row("Unlocked") { Gap = TileGap, Along = 0.5f, Grow = 1 };
        unlocks = Content.Add(new Column("Unlocks") { Gap = 12, Grow = 1, Content = { unlockCaption, tiles } });
        Buttons.Order = Content.Children.Count;
    }

    public void QueueLevelReward(int level)
    {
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
        var levels = SavedPendingLevels().Where(each => each != level);
        Game.Store.Set(PendingRewardsKey, string.Join(',', pending ? levels.Append(level) : levels));
        StationPreferenceBatch.Save();
    }

    /// <summary>Shows the next new level as soon as the player isn't busy. Call this in every frame.</summary>
    public void ShowNextReward()
    {
        if (pendingRewards.Count == 0 || StationOpening.PreparingStation || OnboardingModalScope.AnyModalOpen
            || CheckoutPaymentScreens.AnyOpen || The.InteractButton.IsHeld || The.Hud.IsHidden || The.Day.IsChanging)
            return;
        Open();
        Present(pendingRewards.Dequeue());
    }

    void Present(int level)
    {
        currentRewardLevel = level;
        levelText.Text = $"{level}";
        moneyCard.Amount = StationCurrencyFormatter.Signed(StarLevels.To(level).money);
        tiles.DestroyChildren();
        var shop = The.Tablet.Goods;
        (string Picture, string Name)[] items =
        [
            .. StationExpansionCatalog.entries.Where(entry => entry.requiredLevel == level)
                .Select(entry => (entry.image, entry.title)),
            .. Catalogue.Items.Where(item => item.levelToOrder == level && shop.Sells(item))
                .Select(item => (item.picture, item.itemName)),
        ];
        var width = Math.Clamp(items.Length * (TileWidth + TileGap) + BesideTiles, Wide, Widest);
        foreach (var (picture, name) in items)
            tiles.Add(Tile(picture, name, MathF.Min(TileWidth, (width - BesideTiles) / items.Length - TileGap)));
        Widen(width);
        unlocks.Active = items.Length > 0;
        unlockCaption.Text = $"UNLOCKED AT LEVEL {level}";
        Frame.Height = unlocks.Active ? High : Low;
        SoundManager.PlayEffect(Sounds.levelUp);
        PopIn([badge, moneyCard, .. tiles.Children.Cast<Element>()]);
        celebrating?.Stop();
        celebrating = Run(Celebrate());
    }

    /// <summary>Animates the rays and glints while the window is open.</summary>
    IEnumerator<Wait> Celebrate()
    {
        for (var beat = 0; ; beat++)
        {
            var from = rays.Angle;
            rays.Tween("turn", 0.4, t => rays.Angle = from + 6 * t).Ease(Ease.Linear);
            glints[beat * 3 % glints.Count].Flash(after: 0, seconds: 0.9);
            yield return Wait.Seconds(0.4);
        }
    }

    static Column Tile(string picture, string name, float width) => new Column("Unlocked item")
    {
        Width = width,
        Padding = new(10, 14, 10, 10),
        Gap = 4,
        Content =
        {
            new PictureView(Game.App.Assets.Picture(picture)) { Sizing = Sizing.Visible, Grow = 1 },
            new Label(name, StationUITheme.Text(TextRole.Caption) with { Wrap = true, Lines = 2 }) { Height = 56 },
        },
    }.On(Style.Card);

    protected override void Grant(int times)
    {
        if (!SavedPendingLevels().Contains(currentRewardLevel))
            return;
        SetRewardSaved(currentRewardLevel, pending: false);
        The.Cash.IncreaseCurrencyAndSave(StarLevels.To(currentRewardLevel).money * times,
            times == 2 ? "level_reward_ad" : "level_reward", moneyCard.Picture, showInDayStatistics: true);
    }

    protected override void Leave()
    {
        if (pendingRewards.TryDequeue(out var next))
        {
            ReportNextOffer();
            Present(next);
        }
        else
            base.Leave();
    }
}
