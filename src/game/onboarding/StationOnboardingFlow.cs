namespace Tollaven;

/// <summary>What a new owner is shown first, and what has to wait for it.</summary>
public static class StationOnboardingFlow
{
    /// <summary>The first day does not end before its lessons are done.</summary>
    public static bool HoldsDayEnd { get; set; }
    /// <summary>The lessons tell when to order: until the first attendant is hired, the HUD does not.</summary>
    public static bool HoldsStockWarning { get; set; }
    /// <summary>No customers come by car yet.</summary>
    public static bool HoldsTraffic { get; set; }

    public static void ResetStatics() => HoldsDayEnd = HoldsStockWarning = HoldsTraffic = false;
}
