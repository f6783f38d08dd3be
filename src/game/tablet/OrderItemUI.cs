using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The card of something that can be ordered. Below its level, it only tells what to look forward to.</summary>
public sealed class OrderItemUI : Element
{
    readonly Element picture;
    readonly TabletButton buyButton;
    readonly Element levelLock;
    readonly PictureView buyIcon;
    bool? displayedLock;

    public OrderItemUI(OrderItemData itemData, OrderCartManager cart) : base(itemData.itemName)
    {
        this.itemData = itemData;
        Add(new Panel(White with { Radius = 20 }));
        Add(new Panel(PictureWell)).Put(12, 12, 212, 196);
        picture = Add(itemData.isFuel ? (Element)new FuelPackArtwork(itemData, new(188, 180)) : new PictureView(Game.App.Assets.Picture(itemData.picture)) { Sizing = Sizing.Visible })
            .Put(24, 20, 188, 180);
        Add(new Label(itemData.DisplayName, Text(24, Ink) with { Wrap = true, Lines = 2 })).Put(20, 215, 198, 58);
        if (!itemData.isFuel)
            Add(new LocalizedText("{0} / BOX", Plain(22, Muted), itemData.itemCount)).Put(20, 279, 198, 28);
        Add(new Label(StationCurrencyFormatter.Full(itemData.BoxPrice), Text(32, Ink))).Put(20, 341, 130, 43);
        buyButton = Add(new TabletButton($"Buy {itemData.itemName}", Green with { Radius = 19 }, () => cart.AddNewOrder(itemData)).Put(154, 328, 64, 59));
        buyIcon = buyButton.Add(new PictureView { Margin = 15, Sizing = Sizing.Visible });

        levelLock = Add(new Element("Level lock"));
        levelLock.Add(new PictureView(StationUITheme.Icon("LockWhite")) { Tint = Muted, Sizing = Sizing.Visible }).Put(94, 84, 48, 46);
        levelLock.Add(new Panel(Grey with { Radius = 14 })).Put(23, 134, 190, 48);
        levelLock.Add(new LocalizedText("LEVEL {0}", Text(23, Ink, Align.Centre), itemData.levelToOrder)).Put(23, 134, 190, 48);
        Add(new Watcher(this));
    }

    public readonly OrderItemData itemData;
    public bool IsLevelLocked => SimulationGameComponents.Instance!.starManager.level < itemData.levelToOrder;

    void SetLevelLockPresentation(bool locked)
    {
        if (displayedLock == locked)
            return;
        displayedLock = locked;
        levelLock.Active = buyButton.Disabled = locked;
        picture.Opacity = locked ? 0.35f : 1;
        buyButton.Finish = (locked ? Grey : Green) with { Radius = 19 };
        buyIcon.Picture = StationUITheme.Icon(locked ? "LockWhite" : "CartWhite");
        buyIcon.Tint = locked ? Muted : Colour.White;
    }

    sealed class Watcher(OrderItemUI card) : Component
    {
        protected override void Update() => card.SetLevelLockPresentation(card.IsLevelLocked);
    }
}
