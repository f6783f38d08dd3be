namespace Tollaven;

/// <summary>Stand-in that always gives the same answer.</summary>
public sealed class FixedReferrer(ReferrerAnswer always) : IReferrerService
{
    /// <summary>For a game that was not installed from a shop.</summary>
    public static readonly FixedReferrer NoShop = new(new(ReferrerAnswer.ReferrerFeatureNotSupported));

    public void Read(Action<ReferrerAnswer> answer) => answer(always);
}
