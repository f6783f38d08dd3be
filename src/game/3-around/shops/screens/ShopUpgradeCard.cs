using System.Numerics;
using Tollaven.Engine;
using static Tollaven.ShopNightArt;

namespace Tollaven;

/// <summary>The rent box and the upgrades, in the lower left corner of the screen while the player is in the shop.</summary>
public sealed class ShopUpgradeCard : Canvas
{
    const float Inner = 618, HeadHeight = 68, BodyHeight = 228, FadeSpeed = 5, StepAway = 0.35f;
    const double CheckEvery = 0.25, ClockEvery = 5;

    readonly ShopRenovation renovation;
    readonly Column root, list;
    readonly RentTile tile;
    readonly Element card, chevron, banner;
    readonly NextUpgrade body;
    readonly Label bannerLabel;
    Routine? ribbon;
    Vector3 openedAt;
    double nextCheck, nextClock;
    int shownAffordable;

    public ShopUpgradeCard(ShopRenovation renovation, UIComponents hud) : base(renovation.Shop.Id + " upgrade HUD")
    {
        this.renovation = renovation;
        Level = 6;
        Reference = ShopNightArt.Reference;
        root = Add(new Column("Upgrade card")
        { Anchor = Anchor.BottomLeft, Offset = new(35, -42), Width = Inner, Gap = 42, Opacity = 0, Active = false });
        tile = root.Add(new RentTile(renovation, Inner));
        card = root.Add(new Panel(Plate, "Card"));
        card.Add(Head(HeadHeight));
        card.Add(new PictureView(renovation.Shop.Art("Badge")).Put(6, -22, 92, 92));
        card.Add(new Label(renovation.Shop.Brand, Golden(36)) { Verbatim = true }.Put(104, 8, 370, 52));
        var all = card.Add(new Button(() => SetOpen(!IsOpen), "All").Put(490, 6, 122, 56));
        all.Add(new ButtonFeel(all));
        all.Add(new Label("All", Words(26, AllInk, Align.End, AllEdge)).Put(0, 0, 88, 56));
        chevron = all.Add(new Chevron(AllInk).Put(92, 16, 24, 24));
        all.Add(new Element { Anchor = Anchor.Top, Offset = new(0, -44), Size = new(60, 10) })
            .Add(new KeyCap("all upgrades") { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0) });
        all.Add(new ButtonKey(all, "all upgrades", shown: false));
        body = card.Add(new NextUpgrade(renovation).Put(0, HeadHeight, Inner, BodyHeight));
        list = card.Add(new Column("List") { Active = false, Margin = new(0, HeadHeight + 8, 0, 0) });

        banner = root.Add(new Element { Floats = true }).Add(new Panel(ButtonGold, "Unlocked").Put(29, -130, 560, 92));
        banner.Angle = -3;
        banner.Active = false;
        bannerLabel = banner.Add(new Label("", Words(42, White, edge: GoldButtonEdge)) { Margin = new(24, 0) });

        renovation.Changed.Add(Refresh);
        renovation.RentChanged.Add(tile.Refresh);
        renovation.LevelUp.Add(Unlocked);
        hud.keptClear.Add(root);
        Add(new EachFrame(Follow));
    }

    public Button OnboardingUpgradeButton => body.BuyButton;

    bool IsOpen => list.Active;

    bool Wanted => renovation.Contains(The.Player.Feet) && !renovation.Busy &&
        renovation.IsOwned && The.Hud.IsFree;

    /// <summary>Has one bit per station, which is set if the player can pay for its next star.</summary>
    int Affordable
    {
        get
        {
            var bits = 0;
            for (var i = 0; i < renovation.Shop.Stations.Length; i++)
                bits |= The.Cash.CanPay(renovation.PriceOf(i)) ? 1 << i : 0;
            return bits;
        }
    }

    void Follow()
    {
        var (wanted, now) = (Wanted, App.Real.Now);
        if (wanted && !root.Active)
            Refresh();
        root.Opacity = Geometry.Towards(root.Opacity, wanted ? 1 : 0, FadeSpeed * App.Real.Delta);
        (root.Active, root.Disabled) = (wanted || root.Opacity > 0, !wanted || root.Opacity <= 0.5f);
        if (IsOpen && (!wanted || App.Input.WasPressed("back") || Vector3.Distance(The.Player.Feet, openedAt) > StepAway))
            SetOpen(false);
        if (!wanted || now < nextCheck)
            return;
        nextCheck = now + CheckEvery;
        if (Affordable != shownAffordable)
            Refresh();
        else if (now >= nextClock)
        {
            nextClock = now + ClockEvery;
            tile.Refresh();
        }
    }

    // "gameplay_" makes the open list count as a game, not as a window. It still gets the mouse and the digit keys.
    void SetOpen(bool open)
    {
        list.Active = open;
        openedAt = The.Player.Feet;
        chevron.Angle = open ? 90 : 0;
        if (open)
            OnboardingModalScope.Watch(this, "gameplay_upgrade_list");
        else
            Get<OnboardingModalScope>()?.Destroy();
        Refresh();
    }

    void Refresh()
    {
        shownAffordable = Affordable;
        card.Active = !renovation.Complete;
        body.Active = !IsOpen;
        tile.Active = renovation.IsOpen && !IsOpen;
        tile.Refresh();
        if (renovation.Complete)
            return;
        body.Refresh();
        list.DestroyChildren();
        if (IsOpen)
            BuildRows();
        card.Height = HeadHeight + (IsOpen ? 16 + UpgradeRow.Pitch * list.Children.Count : BodyHeight);
    }

    void BuildRows()
    {
        var all = Enumerable.Range(0, renovation.Shop.Stations.Length).ToList();
        foreach (var station in all.Where(renovation.Available).Concat(all.Where(i => renovation.StarsOf(i) >= renovation.Level)))
        {
            list.Add(new UpgradeRow(renovation, station, list.Children.Count, () =>
            {
                if (renovation.Buy(station))
                    SetOpen(false);
            }));
        }
    }

    void Unlocked(int level)
    {
        if (level > RentedShop.MaxStars)
            return;
        bannerLabel.Show($"LEVEL {level} UNLOCKED!");
        ribbon?.Stop();
        ribbon = Run(ShowRibbon());
    }

    IEnumerator<Wait> ShowRibbon()
    {
        yield return Wait.Until(() => !renovation.Busy);
        (banner.Zoom, banner.Active) = (0, true);
        yield return Wait.For(this.Tween("ribbon", 0.45, a =>
            banner.Zoom = 1 + 0.3f * MathF.Exp(-4 * a) * MathF.Sin(2.2f * MathF.PI * a) - MathF.Pow(1 - a, 5)).Ease(Ease.Linear));
        banner.Zoom = 1;
        SoundManager.PlayEffect(Sounds.getMoney);
        yield return Wait.Seconds(2.4);
        banner.Active = false;
    }
}
