using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Tollaven;

/// <summary>The rules for what counts as revenue, and for the format of its records.</summary>
public static class RevenuePolicy
{
    /// <summary>In dollars. No real advert pays more than this.</summary>
    const double MaxAdRevenuePerImpression = 0.5;
    /// <summary>The network of our own adverts. The advert service reports them with a price, although nobody pays it.</summary>
    const string ExcludedNetwork = "house";

    public static bool ValidAdRevenue(double value) => double.IsFinite(value) && value >= 0;

    public static bool GenuineAd(double value, string network) => value <= MaxAdRevenuePerImpression &&
        !string.IsNullOrWhiteSpace(network) && !network.Contains(ExcludedNetwork, StringComparison.OrdinalIgnoreCase);

    /// <summary>The permanent id of a sale. Null if the sale can't be distinguished from others.</summary>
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

    /// <summary>Converts a price to cents. Null if the number is too large for event analytics.</summary>
    public static int? EventAnalyticsCents(decimal total) =>
        total < (int.MaxValue + 0.5m) / 100 ? (int)Math.Round(total * 100, MidpointRounding.AwayFromZero) : null;

    /// <summary>Reads the seconds between interstitials. Null if the text isn't a positive number.</summary>
    public static float? Frequency(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && seconds > 0 && float.IsFinite(seconds)
            ? seconds
            : null;

    public static string Timestamp() => Game.App.Calendar.Utc.ToString("yyyy-MM-ddTHH:mm:ss.fffZ", CultureInfo.InvariantCulture);
}
