using Tollaven.Engine;
using static Tollaven.StationExpansions;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The card of a business on the tablet: what it offers, and which level and how much cash it takes to buy it.</summary>
public sealed class ExpansionCard : BusinessCard
{
    public const float CardWidth = 337, CardHeight = 800;
    const float ImageHeight = 270;

    public readonly StationExpansionCatalog.Entry entry;
    State? drawn;

    public ExpansionCard(StationExpansionCatalog.Entry entry) : base("Tablet expansion " + entry.id)
    {
        this.entry = entry;
        Size = new(CardWidth, CardHeight);
    }

    /// <summary>The button that buys the business. Null if it isn't for sale now.</summary>
    public TabletButton? unlock { get; private set; }

    string Price => StationCurrencyFormatter.Balance(entry.price);
    bool IsAffordable => The.Cash.CanPay(entry.price);

    public void Tick()
    {
        if (StateOf(entry, The.Stars.level) is var now && now != drawn)
            Draw(now);
        if (unlock == null)
            return;
        unlock.Disabled = !IsAffordable && !OrderComputerUI.MoneyPacksOffered;
        unlock.LooksDisabled = !IsAffordable;
    }

    void Draw(State now)
    {
        (drawn, unlock) = (now, null);
        var isSoon = now == State.NotBuilt;
        var art = Begin(isSoon, ImageHeight);
        art.Add(new PictureView(App.Assets.Picture(entry.image)) { Sizing = Sizing.Cover });
        if (now is State.NotBuilt or State.LevelLocked)
        {
            art.Add(new Panel(new(0, new Coat(0, "#E2E5E980"))));
            AddLock(art, isSoon ? 87 : 50);
        }
        if (now == State.LevelLocked)
            art.Add(Plate($"LEVEL {entry.requiredLevel}", null, Pale, Ink, 23)).Put(Width / 2 - 95, 156, 190, 48);
        else if (now == State.Owned)
            AddMark(art, Plate("OPEN [for business]", "Check", Colour.White, OwnedInk, 20));
        else if (!isSoon)
            AddMark(art, LevelReached(entry.requiredLevel));
        AddWords(entry.title, entry.description, entry.features.Select(feature => (feature.icon, feature.text)), isSoon, ImageHeight);

        if (now == State.LevelLocked)
        {
            Add(new Label("Unlock cost", Plain(21, NavInk))).Put(Pad, 652, 160, 34);
            Add(new Label(Price, Text(28, NavInk, Align.End))).Put(Width - Pad - 130, 652, 130, 34);
            AddAction(ReachLevel(entry.requiredLevel));
        }
        else if (now == State.Ready)
            unlock = AddAction(UnlockButton());
        else if (now != State.Owned)
            AddAction(ComingSoon());
    }

    TabletButton UnlockButton()
    {
        var button = new TabletButton("Unlock " + entry.id, Green with { Radius = 19 }, Unlock);
        button.Add(new Label("Unlock", Text(30, Colour.White, Align.Centre))).Put(10, 0, 126, ButtonHeight);
        button.Add(new Panel(new(13, new Coat(0, "#053D1438")), "Price")).Put(140, 17, 140, 50)
            .Add(new Label(Price, Text(28, Colour.White, Align.Centre)));
        return button;
    }

    void Unlock()
    {
        if (!IsAffordable)
            The.Orders.orderComputerUI.OfferMoneyPacks("expand_" + entry.id, entry.price);
        else if (TryUnlock(entry, The.Stars.level, The.Cash, unlock))
        {
            SoundManager.PlayEffect(Sounds.levelUp);
            The.Toasts.OpenNotification($"{entry.title} unlocked!", 3, NotificationKind.Success);
        }
    }
}
