using System.Globalization;

namespace Tollaven;

/// <summary>Makes a record of every advert that pays and of every purchase. It is on disk before anybody is told of it.</summary>
public sealed class RevenueAnalytics : Singleton<RevenueAnalytics>
{
    const double FlushInterval = 1;

    readonly int mainThreadId = Environment.CurrentManagedThreadId;
    readonly RevenueJournal journal = new(Game.Store);
    readonly RevenuePaidAdInbox inbox = new(Path.Combine(Game.App.Folder, RevenuePaidAdInbox.FileName));
    readonly Throttle flushes = new(FlushInterval);
    /// <summary>The inbox's file still holds reports that the journal has.</summary>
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

    // A report leaves the inbox's file after the journal has it on disk, and before the journal lets go of it.
    void Flush()
    {
        if (App.Store.IsRefused)
            return;
        if (inboxIsStale)
            inbox.Saved();
        inboxIsStale = false;
        journal.Flush();
    }

    // adverts

    /// <summary>Takes the report of a paid advert, from any thread.</summary>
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

    /// <summary>May be told of the same sale any number of times.</summary>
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
            App.Log.Error($"Revenue: {sale.ProductId} costs more than event analytics can count, and goes to the others only.");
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
        Flush();
        VeltrixTracking.PurchaseFinished(sale.ProductId, converted: true, total, "purchase_completed", code);
    }
}
