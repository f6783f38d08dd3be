using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The VIP pass. It gives rewards without an advert (some of them only a few times a day), a daily gift and a free shift of a worker.
/// </summary>
public static class StationVip
{
    public const string ShiftKey = "VIP_staff_shift";
    public const string MoneyCaseKey = "VIP_money_case";
    public const string StockPrefix = "RV_order_";
    public const int DailyFreeClaims = 5, DailyFreeShifts = 1;
    const string ExpiresKey = "VIP.ExpiresUtc", PlanKey = "VIP.Plan", WelcomedKey = "VIP.Welcomed", GiftDayKey = "VIP.GiftDay",
        ClaimDayKey = "VIP.ClaimDay", ShiftDayKey = "VIP.ShiftDay";

    public static readonly Bundle WelcomeGift = new(Cash: 1000, Energy: 100, Chips: 10000), DailyGift = new(300, 30, 2000);

    static readonly HashSet<string> Unlimited =
        ["NewDay_Reward_x2", "Star_level_ upgrade_ x2", "Rent_Away_x2", "Get_delivery_quick_with_ad", "Get_fuel_delivery_quick_with_ad"];

    /// <summary>The group of each limited reward. Each group can be claimed five times a day.</summary>
    static readonly Dictionary<string, string> Limited = new()
    {
        ["Money_RewardedAd"] = "cash",
        ["Chips_RewardedAd"] = "chips",
        [MoneyCaseKey] = "case",
    };

    static (bool Active, int Day) lastSeen;

    /// <summary>Raised when the pass, its gift or the number of today's claims has changed.</summary>
    public static Signal Changed { get; } = Game.Signal();

    static Store Store => Game.Store;

    /// <summary>Today's date as a number that grows from day to day, such as 20260131.</summary>
    public static int Today => DayKey(0);

    static int DayKey(int ahead) => Game.App.Calendar.Local.AddDays(ahead) is var day ? day.Year * 10000 + day.Month * 100 + day.Day : 0;

    /// <summary>
    /// True if the day saved under this key is over, so that its claims are available again. Tomorrow doesn't count as over. So players
    /// gain nothing by setting the clock back by a day. A day further ahead comes from a wrong clock and does count as over, because
    /// players would otherwise have to wait until then.
    /// </summary>
    internal static bool IsOver(string dayKey) => Store.Get(dayKey, 0) is var day && (day < Today || day > DayKey(1));

    public static DateTime ExpiresUtc => Store.GetInstant(ExpiresKey);
    public static bool IsActive => Game.App.Calendar.Utc < ExpiresUtc;
    public static string Plan => Store.Get(PlanKey, VipPlan.Weekly.Id);
    public static bool Welcomed => Store.Get(WelcomedKey, false);
    public static bool GiftWaiting => IsActive && IsOver(GiftDayKey);

    /// <summary>Reports changes that happen just because time passes: a new day, and the end of the pass.</summary>
    public static void Tick()
    {
        if (lastSeen == (IsActive, Today))
            return;
        lastSeen = (IsActive, Today);
        Changed.Raise();
    }

    static string? GroupOf(string key) =>
        key.StartsWith(StockPrefix, StringComparison.Ordinal) ? "stock" : Limited.GetValueOrDefault(key);

    static bool IsUnlimited(string key) => Unlimited.Contains(key);

    /// <summary>How often the pass still gives this reward today. 0 if the reward is unlimited.</summary>
    public static int ClaimsLeft(string key) => GroupOf(key) is { } group ? Math.Max(0, DailyFreeClaims - Used(group)) : 0;

    static int Used(string group) => IsOver(ClaimDayKey) ? 0 : Store.Get("VIP.Claims." + group, 0);

    /// <summary>True if the pass gives this reward now, without an advert.</summary>
    public static bool Covers(string? key) =>
        key != null && IsActive && (IsUnlimited(key) || ClaimsLeft(key) > 0 || key == ShiftKey && FreeShiftsLeft > 0);

    /// <summary>Uses up one of today's claims, if this reward is limited. Returns false if the pass doesn't cover it.</summary>
    public static bool TryUse(string key)
    {
        if (!IsActive || !IsUnlimited(key) && ClaimsLeft(key) == 0)
            return false;
        if (GroupOf(key) is not { } group)
            return true;
        using (StationPreferenceBatch.Begin())
        {
            if (IsOver(ClaimDayKey))
            {
                foreach (var each in Limited.Values.Append("stock"))
                    Store.Set("VIP.Claims." + each, 0);
                Store.Set(ClaimDayKey, Today);
            }
            Store.Set("VIP.Claims." + group, Used(group) + 1);
            StationPreferenceBatch.Save();
        }
        Changed.Raise();
        return true;
    }

    /// <summary>Number of shifts that the pass still pays for today, instead of energy.</summary>
    public static int FreeShiftsLeft => IsActive ? Math.Max(0, DailyFreeShifts - ShiftsUsed) : 0;
    static int ShiftsUsed => IsOver(ShiftDayKey) ? 0 : Store.Get("VIP.Shifts", 0);

    public static void UseFreeShift()
    {
        if (FreeShiftsLeft == 0)
            return;
        Store.Set("VIP.Shifts", ShiftsUsed + 1);
        Store.Set(ShiftDayKey, Today);
        StationPreferenceBatch.Save();
        Deeds.Tell(new PassUsed("FreeShift", Plan));
        Changed.Raise();
    }

    /// <summary>Pays the daily gift. The date is saved in the same write, so the gift can't be claimed twice.</summary>
    public static bool ClaimGift(Func<Currency, Element>? origin = null)
    {
        if (!GiftWaiting || !Bundle.CanBePaid)
            return false;
        Store.Set(GiftDayKey, Today);
        DailyGift.Pay("vip_daily", origin: origin);
        Deeds.Tell(new PassUsed("GiftClaimed", Plan));
        Changed.Raise();
        return true;
    }

    /// <summary>
    /// Applies a receipt. Applying the same one again changes nothing. A renewal that the player didn't just ask for gives no welcome gift.
    /// </summary>
    public static bool GrantPlan(Receipt receipt, bool requested)
    {
        if (!Bundle.CanBePaid)
            return false;
        using var _ = StationPreferenceBatch.Begin();
        Store.Set(PlanKey, receipt.ProductId);
        if (!Welcomed && (requested || !receipt.IsRenewal))
        {
            WelcomeGift.Pay("vip_welcome");
            Deeds.Tell(new PassUsed("Welcome", Plan));
        }
        Store.Set(WelcomedKey, true);
        Extend(receipt.EndUtc);
        return true;
    }

    /// <summary>Extends the pass to this time, but never shortens it.</summary>
    public static void Extend(DateTime endUtc)
    {
        if (endUtc > ExpiresUtc)
            Store.SetInstant(ExpiresKey, endUtc);
        StationPreferenceBatch.Save();
        Changed.Raise();
    }
}
