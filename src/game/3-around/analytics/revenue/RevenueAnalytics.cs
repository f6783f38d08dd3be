using System.Globalization;

namespace Tollaven;

/// <summary>Records every paid advert and every purchase. The journal only sends a record once it is on the disk.</summary>
public sealed class RevenueAnalytics : Singleton<RevenueAnalytics>
{
    const double FlushInterval = 1;

    readonly int mainThreadId = Environment.CurrentManagedThreadId;
    readonly RevenueJournal journal = new(Game.Store);
    readonly RevenuePaidAdInbox inbox = new(Path.Combine(Game.App.Folder, RevenuePaidAdInbox.FileName));
    readonly Throttle flushes = new(FlushInterval);
    /// <summary>True if the inbox's file still contains reports that are already in the journal.</summary>
    bool inboxIsStale;

    public int Pending => journal.Count;

    static AdMediator Mediator => Services.Ads.Mediator;

    protected override void Created()
    {
        base.Created();
        inboxIsStale = inbox.Forget(report => journal.Find(report.Id) != null);
    }

    protected override void Update()
    {
        if (inbox.Waiting)
            TakePaidAds(withLeftover: false);
        if (!flushes.Allows(App.Real))
            return;
        if (inbox.HasLeftover && PrivacyFlow.AdsStarted)
            TakePaidAds(withLeftover: true);
        Flush();
    }

    // Reports are removed from the inbox's file after the journal was written to disk, but before the journal sends and removes them. So at
    // every moment a waiting report is in at least one of the two, and one that was sent can't come back from the inbox.
    void Flush()
    {
        if (!App.Store.IsSaved)
            return;
        if (inboxIsStale)
            inbox.Saved();
        inboxIsStale = false;
        journal.Flush();
    }

    // adverts

    /// <summary>Records a paid advert. This can be called from any thread.</summary>
    public void PaidAdArrived(RevenuePaidAdInbox.Ad report)
    {
        if (Environment.CurrentManagedThreadId == mainThreadId)
            RecordAds([report], replayed: false);
        else
            inbox.Add(report);
    }

    void TakePaidAds(bool withLeftover)
    {
        inboxIsStale = true;
        RecordAds(inbox.Take(withLeftover), replayed: withLeftover);
    }

    void RecordAds(List<RevenuePaidAdInbox.Ad> reports, bool replayed)
    {
        var genuine = reports.DistinctBy(ad => ad.Id).Where(ad => !Mediator.TestMode && journal.Find(ad.Id) == null &&
            RevenuePolicy.ValidAdRevenue(ad.Revenue) && RevenuePolicy.GenuineAd(ad.Revenue, ad.Network)).ToList();
        foreach (var ad in genuine)
        {
            journal.Add(new()
            {
                Id = ad.Id,
                Currency = "USD",
                Format = ad.Format,
                Network = ad.Network,
                Unit = ad.Unit,
                Placement = ad.Placement,
                Creative = ad.Creative,
                Country = Mediator.Country,
                Timestamp = ad.Timestamp,
                Value = ad.Revenue,
                Frequency = AnalyticsManager.InterstitialFrequency,
            });
        }
        if (genuine.Count > 0)
            journal.Save();
        Flush();
        foreach (var ad in genuine)
        {
            VeltrixTracking.AdRevenue(ad.Format, ad.Network, ad.Revenue, ad.Placement);
            AppEventsLog.AdRevenue(ad.Format, ad.Revenue);
            if (!replayed)
                JourneyAnalytics.AdRevenue(ad.Format, ad.Revenue);
        }
    }

    // purchases

    /// <summary>Records a purchase. It is safe to call this again for the same sale.</summary>
    public void Purchase(Receipt sale, string itemType, decimal unitPrice, string currency)
    {
        if (RevenuePolicy.PurchaseKey(Services.Store.Name, sale.TransactionId, sale.ProductId) is not { } key)
        {
            App.Log.Error("Revenue: missing transaction/product ID; refusing an unidentifiable sale.");
            return;
        }
        if (journal.WasDelivered(key))
            return;
        if (journal.Find(key) is { } known)
        {
            if (known.EventAnalyticsDone || known.Receipt == sale.Proof || RevenueReports.ReadSignedReceipt(sale.Proof) == null)
                return;
            known.Receipt = sale.Proof;
            journal.Save();
            return;
        }
        if (!RevenuePolicy.TryPurchase(unitPrice, sale.Quantity, currency, out var total, out var code))
        {
            App.Log.Error($"Revenue: invalid purchase amount/currency for {sale.ProductId}; no USD fallback used.");
            return;
        }
        var cents = RevenuePolicy.EventAnalyticsCents(total);
        if (cents == null)
            App.Log.Error($"Revenue: the price of {sale.ProductId} is too high for event analytics. Only the other services get it.");
        journal.Add(new()
        {
            Id = key,
            Product = sale.ProductId,
            ItemType = itemType,
            Transaction = sale.TransactionId,
            Currency = code,
            Price = total.ToString(CultureInfo.InvariantCulture),
            Receipt = sale.Proof,
            Timestamp = RevenuePolicy.Timestamp(),
            Value = (double)total,
            Quantity = sale.Quantity,
            EventAnalyticsCents = cents ?? 0,
            Frequency = AnalyticsManager.InterstitialFrequency,
            Purchase = true,
            EventAnalyticsDone = cents == null,
        });
        journal.Save();
        App.Store.Save(); // waits for the disk, because the receipt is confirmed next, and then nobody else remembers the sale
        Flush();
        VeltrixTracking.PurchaseFinished(sale.ProductId, converted: true, total, "purchase_completed", code);
    }
}
