/*
 * Builds a tab and a page for each offer in StationProductCatalog.Limited up front, and Select
 * then shows one page at a time. StationLimitedOffers creates the window once and reopens it, so
 * the last selected tab stays selected unless SelectRandomTab picks another one before Open. Each
 * page hands its buy button and price label to a StationOfferPack, and adjusts both whenever the
 * pack is refreshed.
 */
using Tollaven.Engine;
using static Tollaven.StationUITheme;

namespace Tollaven;

/// <summary>The window of the special offers. Each offer has a tab and a page.</summary>
sealed class StationLimitedOfferPresentation : StationWindow
{
    /// <summary>
    /// In the same order as StationProductCatalog.Limited, because SelectRandomTab uses one index
    /// for both.
    /// </summary>
    readonly List<(Element Page, StationButton Tab)> packs = [];

    public StationLimitedOfferPresentation() : base("limited_offer", "SPECIAL OFFER", new(1400, 800), 0.92f)
    {
        Title!.Width = 740;
        foreach (var (i, offer) in StationProductCatalog.Limited.Index())
        {
            // Tabs are 325 wide with gaps of 12. A fourth one would end at 1043 + 325 = 1368, just
            // inside the 1400 of the window, and a fifth wouldn't fit.
            var tab = Frame.Add(new StationButton(offer.Title, Style.Tab, () => Select(i)) { Name = $"Offer tab {i}", Key = $"{i + 1}" }
                .Put(32 + 337 * i, 660, 325, 106));
            // Teams of three or more are represented by their last worker, smaller ones by their
            // first.
            tab.Picture.Picture = Portrait(offer.Workers[offer.Workers.Length > 2 ? ^1 : 0]);
            tab.Picture.Active = true;
            tab.IconSize = 70;
            tab.TextSize = 28;
            packs.Add((Frame.Add(Page(offer)), tab));
        }
        // Has to come after the loop, because the number of children includes the tabs and pages
        // added there.
        CloseButton.Order = Frame.Children.Count - 1;
        Select(packs.Count - 1);
    }

    /// <summary>Selects one of the offers that the player doesn't own yet.</summary>
    public void SelectRandomTab() => Select(App.Random("offers").Pick(
        [.. Enumerable.Range(0, packs.Count).Where(i => Purchases.CanSell(StationProductCatalog.Limited[i].Id))]));

    void Select(int index)
    {
        // Goes through all the packs, so that the page shown before is hidden in the same pass.
        foreach (var (i, (page, tab)) in packs.Index())
            page.Active = tab.Selected = i == index;
    }

    /// <summary>
    /// The team picture fills the left side up to 834, and everything else stands in a column from
    /// 856 to 1364.
    /// </summary>
    static Element Page(StationProductCatalog.Offer offer)
    {
        var page = new Element(offer.Id);
        page.Add(Team(offer.Workers).Put(34, 96, 800, 544));
        page.Add(new Label(offer.Title, Text(TextRole.Title, size: 50))).Put(856, 92, 508, 62);
        var benefit = offer.Workers.Length == 1 ? "{0} WORKER • HIRE FOREVER" : "{0} WORKERS • HIRE FOREVER";
        page.Add(new LocalizedText(benefit, Text(TextRole.Action, size: 27), offer.Workers.Length)).Put(856, 156, 508, 40);

        // The number of columns has to match the calls to Part below, which add the third card
        // under the same condition.
        var parts = page.Add(new Grid(Adverts.Forced ? 3 : 2) { Cell = new(0, 232), Gap = new(10) }.Put(856, 214, 508, 232));
        Part("Cash", StationCurrencyFormatter.Balance(offer.Cash));
        Part("Chips", StationCurrencyFormatter.Amount(offer.Chips));
        if (Adverts.Forced)
            Part("NoAds", "NO ADS");

        var buy = page.Add(new StationButton("BUY") { TextSize = 54, Key = "take it" }.Put(866, 472, 488, 118));
        var price = page.Add(new Label("", Text(TextRole.Action, size: 30))).Put(866, 600, 488, 42);
        page.Add(new StationOfferPack(offer.Id, buy, price)).Refreshed.Add(() =>
        {
            // If the offer can't be bought, the button shows the reason instead.
            price.Active = Purchases.CanSell(offer.Id);
            buy.Text = price.Active ? "BUY" : price.Text;
        });
        return page;

        // Adds a card to the grid, so the order of the calls is the order of the cards. In a card
        // 232 high, the icon ends at 148 and the text runs from 152 to 218.
        void Part(string icon, string amount)
        {
            var card = parts.Add(new Element(icon).On(Style.Card, 24));
            card.Add(new IconView(icon) { Margin = new(24, 26, 24, 84) });
            var style = Text(TextRole.Action, size: 29) with { Lines = 2, LeastSize = 20 };
            card.Add(new Label(amount, style) { Margin = new(10, 152, 10, 14) });
        }
    }

    /// <summary>A picture of the workers in the offer, in front of the station.</summary>
    static Element Team(string[] workers)
    {
        // The stage inside has a margin of 4, which leaves this gradient visible as a thin frame.
        var frame = new Panel(new(32, new Coat(0, "#996827", "#FFF7D7")));
        var stage = frame.Add(new Sunburst("#1E6BE0", "#6FD0FF", 28, rayStrength: 0.16f) { Margin = 4 });
        stage.Add(new PictureView(Game.App.Assets.Picture("ApprovedUI/DayEndStation"))
        {
            Sizing = Sizing.Cover,
            Opacity = 0.4f,
        }).Order = 1;
        stage.Add(new TeamPicture(workers, workers.Length == 1 ? 500 : 470, wide: true));
        return frame;
    }
}
