/*
 * Connects the store to the game: it picks the store service, starts the component that hands over
 * purchases, and gives the tablet its entries and the keys.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Purchases for real money, and the tablet's pages for them.</summary>
public sealed class StoreArea : Area, IOnTablet
{
    public override KeyBinding[] Keys =>
    [
        new("take it", "E", "Return") { In = "offers and store" },
        .. Enumerable.Range(0, 3).Select(index => new KeyBinding(BuyChipsUI.KeyOf(index), $"{index + 1}") { In = "chip exchange" }),
    ];

    public TabletEntry[] TabletEntries =>
    [
        new("Packs", "Cash", 60) { Page = () => new PacksPage(), Fit = PacksPage.FitPacks },
        new("Remove Ads", "NoAds", 70) { Fit = PacksPage.FitRemoveAds },
    ];

    public override DebugOption[] DebugOptions =>
    [
        new("Services", "buy") { Set = Purchases.Buy },
        new("Services", "store")
        {
            Value = () => Services.Store is SandboxStore,
            SetSwitch = on =>
            {
                // The service is replaced first, so that the listeners raised next read prices
                // from the new store.
                Open(on);
                Purchases.Changed.Raise();
            },
        },
    ];

    public override void Reset() => Open(Services.Settings.Store);

    /// <summary>
    /// Purchases needs to be in a scene, since its Update is what delivers waiting receipts.
    /// </summary>
    public override void Start(Scene lasting) => lasting.Add(new Node("Store")).Add(new Purchases());

    static void Open(bool open) => Services.Store = open ? new SandboxStore() : new ClosedStore();
}
