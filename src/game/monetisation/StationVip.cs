using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the VIP pass gives: rewards without a spot, some only so many times a day, and a free shift of one worker.</summary>
public static class StationVip
{
    public const string ShiftKey = "VIP_staff_shift";
    public const string MoneyCaseKey = "VIP_money_case";
    const string StockPrefix = "RV_order_";
    const int DailyFreeClaims = 5;

    static readonly HashSet<string> Unlimited =
        ["NewDay_Reward_x2", "Star_level_ upgrade_ x2", "Rent_Away_x2", "Get_delivery_quick_with_ad", "Get_fuel_delivery_quick_with_ad"];

    /// <summary>Each group has its own five a day.</summary>
    static readonly Dictionary<string, string> Repeatable = new()
    {
        ["Money_RewardedAd"] = "cash",
        ["Energy_RewardedAd"] = "energy",
        ["Chips_RewardedAd"] = "chips",
        [MoneyCaseKey] = "case",
    };

    /// <summary>The pass, or what is left of today's claims.</summary>
    public static Signal Changed { get; } = Game.Signal();

    static Store Store => Game.Store;

    /// <summary>The date as one number that grows from day to day: 20260131.</summary>
    static int Today => Game.App.Calendar.Local is var now ? now.Year * 10000 + now.Month * 100 + now.Day : 0;

    public static bool IsActive =>
        long.TryParse(Store.Get("VIP.ExpiresUtc", "0"), CultureInfo.InvariantCulture, out var end) && Game.App.Calendar.Utc.Ticks < end;

    static string? GroupOf(string key) =>
        key.StartsWith(StockPrefix, StringComparison.Ordinal) ? "stock" : Repeatable.GetValueOrDefault(key);

    public static bool IsUnlimited(string key) => Unlimited.Contains(key);

    /// <summary>Rewards of this kind that are still free today.</summary>
    public static int ClaimsLeft(string key) => GroupOf(key) is { } group ? Math.Max(0, DailyFreeClaims - Used(group)) : 0;

    // A clock set back does not bring the claims back.
    static int Used(string group) => Store.Get("VIP.ClaimDay", 0) < Today ? 0 : Store.Get("VIP.Claims." + group, 0);

    /// <summary>The pass pays this out now, without a spot.</summary>
    public static bool Covers(string? key) =>
        key != null && IsActive && (IsUnlimited(key) || ClaimsLeft(key) > 0 || key == ShiftKey && FreeShiftsLeft > 0);

    /// <summary>Takes one of today's claims, where they are counted.</summary>
    public static bool TryUse(string key)
    {
        if (!IsActive || !IsUnlimited(key) && ClaimsLeft(key) == 0)
            return false;
        if (GroupOf(key) is not { } group)
            return true;
        using (StationPreferenceBatch.Begin())
        {
            if (Store.Get("VIP.ClaimDay", 0) < Today)
            {
                foreach (var each in Repeatable.Values.Append("stock"))
                    Store.Set("VIP.Claims." + each, 0);
                Store.Set("VIP.ClaimDay", Today);
            }
            Store.Set("VIP.Claims." + group, Used(group) + 1);
            StationPreferenceBatch.Save();
        }
        Changed.Raise();
        return true;
    }

    /// <summary>One a day: a hire that costs energy is free.</summary>
    public static int FreeShiftsLeft => IsActive && Store.Get("VIP.ShiftDay", 0) < Today ? 1 : 0;

    public static void UseFreeShift()
    {
        if (FreeShiftsLeft == 0)
            return;
        Store.Set("VIP.ShiftDay", Today);
        StationPreferenceBatch.Save();
        JourneyAnalytics.Vip("FreeShift", "used");
        Changed.Raise();
    }

    /// <summary>Never ends a pass earlier than it was paid for.</summary>
    public static void Extend(DateTime endUtc)
    {
        if (!long.TryParse(Store.Get("VIP.ExpiresUtc", "0"), CultureInfo.InvariantCulture, out var now) || endUtc.Ticks > now)
            Store.Set("VIP.ExpiresUtc", endUtc.Ticks.ToString(CultureInfo.InvariantCulture));
        StationPreferenceBatch.Save();
        Changed.Raise();
    }
}
