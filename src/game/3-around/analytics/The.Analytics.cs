namespace Tollaven;

public static partial class The
{
    public static PrivacyFlow Privacy => PrivacyFlow.Instance;
    public static LogManager Milestones => LogManager.Instance;
    public static RevenueAnalytics Revenue => RevenueAnalytics.Instance;
}
