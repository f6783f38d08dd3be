using System.Globalization;

namespace Tollaven;

/// <summary>Adds the interval between interstitials to all following events, so that analytics can compare intervals.</summary>
public static class RevenueDimensions
{
    static readonly float[] buckets = [30, 45, 60, 75, 90, 105, 120, 150, 180, 210, 240, 270, 300, 360, 420, 480, 600, 900, 1200];

    public static void SetFrequency(float interval) => JourneyAnalytics.SetDimension(
        "dimension01", buckets.Contains(interval) ? interval.ToString(CultureInfo.InvariantCulture) : "other");
}
