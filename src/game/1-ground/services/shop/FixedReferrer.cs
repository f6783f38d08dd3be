namespace Tollaven;

/// <summary>Stands in for a shop that knows where its players came from: it always says the same.</summary>
public sealed class FixedReferrer(ReferrerAnswer always) : IReferrerService
{
    /// <summary>The game was started from a folder: there is no shop to ask.</summary>
    public static readonly FixedReferrer NoShop = new(new(ReferrerAnswer.ReferrerFeatureNotSupported));

    public void Read(Action<ReferrerAnswer> answer) => answer(always);
}
