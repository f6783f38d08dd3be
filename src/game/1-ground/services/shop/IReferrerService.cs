namespace Tollaven;

/// <summary>Tells what brought a new player here.</summary>
public interface IReferrerService
{
    /// <summary>Answers once, on any thread.</summary>
    void Read(Action<ReferrerAnswer> answer);
}

/// <param name="Code">Any other than the two named here: ask again another time.</param>
/// <param name="InstallBegin">In Unix seconds; 0 when nobody knows.</param>
public readonly record struct ReferrerAnswer(int Code, string? Referrer = null, long InstallBegin = 0)
{
    public const int ReferrerOk = 0, ReferrerFeatureNotSupported = 2;
}
