using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>
/// The card of an item that can be ordered. It is locked until the player has reached the item's level, and when there is no room for
/// another one.
/// </summary>
public sealed class OrderItemUI : Element
{
    public static readonly Vector2 CardSize = new(236, 400);

    static readonly Finish buyFace = Green with { Radius = 19 }, levelLockedBuyFace = Grey with { Radius = 19 };

    public readonly OrderItemData itemData;
    public readonly TabletButton buyButton;
    readonly Element itemImage, levelLockOverlay, padlock, newMark;
    readonly Label totalPriceText, requiredLevelText;
    readonly TabletStepper? stepper;
    readonly TabletAdvertButton? RVUI;
    readonly PictureView buyIcon;
    int totalCount = 1;
    int displayedLevel;
    bool displayedFull;

    public OrderItemUI(OrderItemData itemData, OrderCartManager cart) : base(itemData.itemName)
    {
        this.itemData = itemData;
        Add(new Panel(White with { Radius = 20 }));
        Add(new Panel(PictureWell)).Put(12, 12, 212, 196);
        Add(new Panel(Ground) { Scale = new(1, 0.15f, 1) }).Put(54, 128, 128, 128);
        itemImage = itemData.isFuel ? new FuelPackArtwork(itemData, new(188, 174)) : Artwork(itemData.picture);
        Add(itemImage).Put(24, 22, 188, 174);
        // The advert button takes the whole width, so the price is on a separate line above it.
        var nameHeight = itemData.NeedsAdvert ? 30 : 58;
        Add(new Label(itemData.itemName, Text(24, Ink) with { Wrap = true, Lines = 2 })).Put(20, 215, 198, nameHeight);
        Add(ContentsCaption(itemData, 22)).Put(20, 221 + nameHeight, 198, 28);
        // The number of boxes is chosen in the cart. For fuel it is also chosen here, because players often want several loads at once.
        if (itemData.isFuel)
            stepper = Add(new TabletStepper($"{itemData.itemName} to buy", () => SetCount(totalCount - 1), () => SetCount(totalCount + 1))
                .Put(105, 275, 113, 36));
        totalPriceText = Add(new Label("", Text(32, Ink)));
        buyButton = new($"Buy {itemData.itemName}", buyFace, () => cart.AddNewOrder(itemData, totalCount)) { HitMargin = 10 };
        Add(buyButton).Put(154, 328, 64, 59);
        buyIcon = buyButton.Add(new PictureView { Margin = 15, Sizing = Sizing.Visible });
        if (itemData.NeedsAdvert)
            RVUI = Add(new TabletAdvertButton($"Watch for {itemData.itemName}", "WATCH AD", AdPlacement, () => cart.AddNewOrder(itemData))
                .Put(14, 328, 208, 59));

        levelLockOverlay = Add(new Element("Level lock"));
        padlock = levelLockOverlay.Add(Icon("LockWhite", NavInk)).Put(98, 85, 40, 43);
        levelLockOverlay.Add(new Panel(Grey with { Radius = 14 })).Put(23, 134, 190, 48);
        requiredLevelText = levelLockOverlay.Add(new Label("", Text(23, Ink, Align.Centre))).Put(28, 139, 180, 38);
        newMark = Add(new TabletShopAttention("NEW", hopOffset: 0.3f * (int)itemData.itemType).Put(126, 22, 92, 36));
        Add(new Watcher(this));
    }

    string AdPlacement => StationVip.StockPrefix + itemData.itemName.Replace(' ', '_');
    static int PlayerLevel => The.Stars.level;
    bool IsLevelLocked => PlayerLevel < itemData.levelToOrder;
    bool IsFull => !IsLevelLocked && StationCapacity.IsFull(itemData);

    public void SetHarbour(bool on) => (itemImage as PictureView)?.Picture = App.Assets.Picture(PictureOf(itemData, on));

    void SetCount(int count)
    {
        totalCount = Math.Clamp(count, 1, OrderCartManager.MostBoxes);
        stepper?.Show(totalCount);
        totalPriceText.Text = StationCurrencyFormatter.Full(itemData.BoxPrice * totalCount);
    }

    void InitializeButtons()
    {
        displayedLevel = PlayerLevel;
        displayedFull = IsFull;
        var locked = levelLockOverlay.Active = buyButton.Disabled = IsLevelLocked || displayedFull;
        padlock.Active = !displayedFull;
        requiredLevelText.Text = displayedFull ? StationCapacity.MaxCaption(itemData) : $"LEVEL {itemData.levelToOrder}";
        stepper?.Disabled = locked;
        RVUI?.Active = !locked;
        buyButton.Active = RVUI is not { Active: true };
        totalPriceText.Put(20, buyButton.Active ? 341 : 281, 122, 43);
        itemImage.Opacity = locked ? 0.5f : 1;
        (buyButton.Finish, buyIcon.Tint) = locked ? (levelLockedBuyFace, Muted) : (buyFace, Colour.White);
        buyIcon.Picture = StationUITheme.Icon(IsLevelLocked ? "LockWhite" : "CartWhite");
        newMark.Active = displayedLevel == itemData.levelToOrder && displayedLevel > 1 && !locked; // at the start, everything is new
    }

    sealed class Watcher(OrderItemUI card) : Component
    {
        protected override void Enabled()
        {
            card.SetCount(1);
            card.InitializeButtons();
        }

        protected override void LateUpdate()
        {
            if (card.displayedLevel != PlayerLevel || card.displayedFull != card.IsFull)
                card.InitializeButtons();
        }
    }
}
