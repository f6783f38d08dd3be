using System.Text.Json;
using static Tollaven.VeltrixTracking;

namespace Tollaven;

/// <summary>Sends records of the journal to event analytics and cloud analytics, each in its own format.</summary>
public static class RevenueReports
{
    /// <summary>
    /// If the game crashes before it has saved that a report was sent, the report is sent again. This id lets the service recognise the
    /// second one. For sales, the transaction does the same.
    /// </summary>
    const string ImpressionId = "impression_id";

    sealed record Envelope(string? Store, string? Payload);
    public sealed record SignedReceipt(string? Json, string? Signature);

    /// <summary>Sends a record together with the interval between interstitials that was valid at the time, not today's.</summary>
    public static void SendEventAnalytics(RevenueRecord record)
    {
        var current = AnalyticsManager.InterstitialFrequency;
        if (record.Frequency != current)
            RevenueDimensions.SetFrequency(record.Frequency);
        try
        {
            Services.Events.Send(record.Purchase ? "Business" : "Impression", record.Purchase ? Business(record) : Impression(record));
        }
        finally
        {
            if (record.Frequency != current)
                RevenueDimensions.SetFrequency(current);
        }
    }

    static Dictionary<string, object> Impression(RevenueRecord ad) => Data(
        "country", ad.Country, "network_name", ad.Network, "adunit_id", ad.Unit, "adunit_format", ad.Format,
        "placement", ad.Placement, "creative_id", ad.Creative, "revenue", ad.Value, ImpressionId, ad.Id);

    static Dictionary<string, object> Business(RevenueRecord sale)
    {
        var signed = ReadSignedReceipt(sale.Receipt);
        return Data(
            "currency", sale.Currency, "amount", sale.EventAnalyticsCents, "item_type", sale.ItemType, "item_id", sale.Product,
            "cart_type", Services.Store.Name, "receipt", signed?.Json, "signature", signed?.Signature,
            "transaction_id", sale.Transaction, "quantity", sale.Quantity, "interstitial_interval", sale.Frequency);
    }

    public static void SendCloudAnalytics(RevenueRecord record)
    {
        object?[] both = ["value", record.Value, "currency", record.Currency, "interstitial_frequency_seconds", (double)record.Frequency];
        if (!record.Purchase)
        {
            Services.Cloud.Send("ad_impression", Data([.. both, "ad_platform", JourneyAnalytics.AdNetwork,
                "ad_source", record.Network, "ad_unit_name", record.Unit, "ad_format", record.Format, "ad_placement", record.Placement,
                ImpressionId, record.Id]));
            return;
        }
        var quantity = (long)Math.Max(1, record.Quantity);
        var items = JsonSerializer.SerializeToElement(new[]
        {
            Data("item_id", record.Product, "item_category", record.ItemType, "price", record.Value / quantity, "quantity", quantity),
        });
        Services.Cloud.Send("purchase",
            Data([.. both, "transaction_id", record.Transaction, "item_id", record.Product, "quantity", quantity, "items", items]));
    }

    /// <summary>Reads a receipt. Null if it isn't from the current store, or has no purchase with a signature.</summary>
    public static SignedReceipt? ReadSignedReceipt(string receipt)
    {
        try
        {
            return receipt != "" && Read<Envelope>(receipt) is { Payload: { } payload } envelope && envelope.Store == Services.Store.Name &&
                Read<SignedReceipt>(payload) is { Json.Length: > 0, Signature.Length: > 0 } signed ? signed : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static T? Read<T>(string json) => JsonSerializer.Deserialize<T>(json, JsonSerializerOptions.Web);
}
