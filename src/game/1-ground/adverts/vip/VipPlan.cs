namespace Tollaven;

/// <summary>How long a VIP pass lasts, and what it costs.</summary>
public sealed record VipPlan(string Id, string Caption, string PriceText, decimal Usd, Func<DateTime, DateTime> EndAfter)
{
    public static readonly VipPlan
        Weekly = new("vip_weekly", "WEEKLY", "{0} / WEEK", 4.99m, start => start.AddDays(7)),
        Monthly = new("vip_monthly", "MONTHLY", "{0} / MONTH", 14.99m, start => start.AddMonths(1));

    public static VipPlan? Find(string id) => id == Weekly.Id ? Weekly : id == Monthly.Id ? Monthly : null;

    /// <summary>How much cheaper a monthly pass is than weekly ones, in per cent.</summary>
    public static int Saving(decimal weekly, decimal monthly) =>
        weekly > 0 && monthly > 0 ? (int)Math.Floor((1 - monthly * 12 / (weekly * 52)) * 100) : 0;
}
