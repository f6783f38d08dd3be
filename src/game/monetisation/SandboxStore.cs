using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A store that takes no money, and says so before it hands anything over.</summary>
public sealed class SandboxStore : IStoreService
{
    Gift? open;

    public Signal Changed { get; } = new();

    public string Price(string productId) =>
        StationProductCatalog.Find(productId) is { } offer ? "$" + offer.Usd.ToString("0.00", CultureInfo.InvariantCulture) : "";

    public bool CanSell(string productId) =>
        open is not { IsDestroyed: false } && StationProductCatalog.Find(productId) is { } offer && !StationProductCatalog.IsOwned(offer);

    public void Purchase(string productId, Action<bool>? ended = null)
    {
        if (!CanSell(productId))
        {
            ended?.Invoke(false);
            return;
        }
        var bought = false;
        var offer = StationProductCatalog.Find(productId)!;
        open = Game.Lasting.Add(new Gift(offer, take: () => bought = StationProductCatalog.Grant(offer)));
        open.Closed.Add(() =>
        {
            open.Destroy();
            Services.Events.Send($"IAP:{(bought ? "Bought" : "Left")}:{productId}");
            ended?.Invoke(bought);
            Changed.Raise();
        });
        open.Open();
        Changed.Raise();
    }

    /// <summary>What is in the pack, and that it costs nothing.</summary>
    sealed class Gift : StationWindow
    {
        public Gift(StationProductCatalog.Offer offer, Action take) : base("store", offer.Title, new(860, 520), 0.7f)
        {
            var parts = new Row { Grow = 1, Gap = 16, Along = 0.5f };
            foreach (var (icon, amount) in ((string, int)[])
                [("Cash", offer.Cash), ("Energy", offer.Energy), ("Chips", offer.Chips), ("Staff", offer.Workers.Length)])
            {
                if (amount > 0)
                    parts.Add(new PriceChip(icon, amount.ToString("N0", CultureInfo.InvariantCulture), 40));
            }
            if (offer.NoAds)
                parts.Add(new IconView("NoAds") { Size = new(76) });
            Content.Add(parts);
            Content.Add(new Label("This shop takes no real money. Everything in it is a gift.",
                StationUITheme.Text(TextRole.Body) with { Wrap = true, Lines = 2 })
            { Height = 90 });
            Content.Add(new StationButton("TAKE IT", Style.Buy, () =>
            {
                take();
                Close();
            })
            { Height = 96 });
        }
    }
}
