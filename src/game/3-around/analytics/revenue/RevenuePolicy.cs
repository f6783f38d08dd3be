using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Tollaven;

/// <summary>What counts as revenue, and how it is written down.</summary>
public static class RevenuePolicy
{
    /// <summary>In dollars. No advert really pays more.</summary>
    const double MaxAdRevenuePerImpression = 0.5;
    /// <summary>A mediator also reports the shipper's own adverts, at a price that nobody pays.</summary>
    const string ExcludedNetwork = "house";

    public static bool ValidAdRevenue(double value) => double.IsFinite(value) && value >= 0;

    public static bool GenuineAd(double value, string network) => value <= MaxAdRevenuePerImpression &&
        !string.IsNullOrWhiteSpace(network) && !network.Contains(ExcludedNetwork, StringComparison.OrdinalIgnoreCase);

    /// <summary>What a sale is known by ever after; null when it could not be told from another.</summary>
    public static string? PurchaseKey(string store, string transaction, string product) =>
        string.IsNullOrWhiteSpace(transaction) || string.IsNullOrWhiteSpace(product)
            ? null
            : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{store}\n{transaction}\n{product}")));

    public static bool TryPurchase(decimal unitPrice, int quantity, string currency, out decimal total, out string code)
    {
        (total, code) = (0, currency.Trim().ToUpperInvariant());
        if (quantity < 1 || unitPrice < 0 || code.Length != 3 || !code.All(char.IsAsciiLetterUpper))
            return false;
        try
        {
            total = unitPrice * quantity;
            return true;
        }
        catch (OverflowException)
        {
            return false;
        }
    }

    /// <summary>Null when they are more than event analytics can count.</summary>
    public static int? EventAnalyticsCents(decimal total) =>
        total < (int.MaxValue + 0.5m) / 100 ? (int)Math.Round(total * 100, MidpointRounding.AwayFromZero) : null;

    /// <summary>Seconds between interstitials; null when the text is none that makes sense.</summary>
    public static float? Frequency(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && seconds > 0 && float.IsFinite(seconds)
            ? seconds
            : null;

    public static string Timestamp() => Game.App.Calendar.Utc.ToString("yyyy-MM-ddTHH:mm:ss.fffZ", CultureInfo.InvariantCulture);
}
