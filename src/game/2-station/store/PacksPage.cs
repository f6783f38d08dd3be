/*
 * Lays three grids of currency packs over one another on a tablet page and shows the one whose tab
 * is selected. The constructor fills the dictionary of tabs and grids first, because the layout
 * callback and SelectPacks both loop over it. Purchases.Follow reruns that callback whenever the
 * store changes. OrderComputerUI also calls SelectPacks, to open the page at the currency that the
 * player lacks.
 */
using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The tablet's page with six packs each of cash, energy and chips, two packs for an advert, and the removal of adverts.</summary>
public sealed class PacksPage : TabletPage
{
    const int RewardedCash = 50, RewardedChips = BuyChipsUI.RewardedChips;
    const string NoAdsId = StationProductCatalog.RemoveAdsProductId;

    readonly Dictionary<Currency, (TabletTab Tab, Grid Cards)> packs = [];

    public PacksPage() : base("Packs", "Cash", "A little boost for your station")
    {
        AddPacks(Currency.Cash, "CASH", offer => offer.Cash);
        AddPacks(Currency.Energy, "ENERGY", offer => offer.Energy);
        AddPacks(Currency.Chips, "CHIPS", offer => offer.Chips);

        Add(new AdPack(StationCurrencyFormatter.Balance(RewardedCash), "Cash", "Money_RewardedAd", card =>
            The.Cash.IncreaseCurrencyAndSave(RewardedCash, "ad_reward", card))
            .Put(714, 0, 359, 180));
        Add(new AdPack($"{RewardedChips} CHIPS", "Chips", "Chips_RewardedAd",
            _ => The.Chips.IncreaseCurrencyAndSave(RewardedChips, "rewarded_ad"))
            .Put(1091, 0, 359, 180));

        var noAds = Add(new Element("No ads").Put(0, 838, 1450, 92));
        noAds.Add(new Panel(White));
        noAds.Add(new Panel(new(16, new Coat(0, "#FFE3DC", "#FFC2B5")))).Put(12, 10, 110, 72).Add(Icon("NoAds", margin: 8));
        noAds.Add(new Label("NO ADS <color=#F0453A>FOREVER</color>", Heavy(34, Ink, Align.Start))).Put(144, 0, 1000, 92);
        noAds.Add(new StoreButton(NoAdsId).Put(1214, 12, 220, 68));
        // Follow runs this at once and never drops it, so the grids must exist by now and the page
        // must last as long as the station.
        Purchases.Follow(() =>
        {
            noAds.Active = Services.SellsNoAds;
            // Six cards make two rows. At 300 high they end at 200 + 2 * 300 + 20 = 820, above the
            // strip at 838. At 355 they end at 930, where the strip would end.
            foreach (var (_, cards) in packs.Values)
                cards.Cell = new(470, noAds.Active ? 300 : 355); // they fill the page
        });
        SelectPacks(Currency.Cash);
    }

    public override Currency Balance => selectedPack;
    public override bool ReturnsToMarket => true;
    public Currency selectedPack { get; private set; }

    void AddPacks(Currency currency, string caption, Func<StationProductCatalog.Offer, int> amount)
    {
        // The count is read before this currency is stored, so the tabs start at 0, 232 and 464.
        var tab = Add(new TabletTab(caption, Icon($"{currency}"), 48, 27, () => SelectPacks(currency)))
            .Put(232 * packs.Count, 100, 222, 80);
        var cards = Add(new Grid(3) { Gap = new(20) }.Put(0, 200, 1450, 730));
        // Permanent offers are left out even if they hold currency, such as combo_pack_1 with its
        // 500 cash. The catalogue's order becomes the card's size, from 0 to 5.
        var offers = StationProductCatalog.All.Where(offer => !offer.IsPermanent && amount(offer) > 0);
        foreach (var (size, offer) in offers.Index())
            cards.Add(new ShopPacks(offer.Id, size, StationCurrencyFormatter.Balance(amount(offer), currency), caption));
        packs[currency] = (tab, cards);
    }

    public void SelectPacks(Currency currency)
    {
        selectedPack = currency;
        foreach (var (each, (tab, cards)) in packs)
            tab.Selected = cards.Active = each == currency;
    }

    /// <summary>Hides the page's button where there is no store.</summary>
    public static void FitPacks(TabletTab tab) => Purchases.Follow(() => tab.Active = Services.HasStore);

    /// <summary>Makes the button at the tablet's side buy the removal of adverts, and show when they are removed.</summary>
    public static void FitRemoveAds(TabletTab tab)
    {
        var offer = StationProductCatalog.Find(NoAdsId);
        tab.Clicked.Add(() =>
        {
            Deeds.Tell(new ButtonClicked("no_ads", "tablet"));
            Purchases.Buy(NoAdsId);
        });
        Purchases.Follow(() =>
        {
            tab.Active = Services.SellsNoAds;
            tab.Text = StationProductCatalog.IsOwned(offer) ? "Ads Removed" : "Remove Ads";
            // Also disabled while any other purchase is under way.
            tab.Disabled = !Purchases.CanBuy(NoAdsId);
        });
    }
}
