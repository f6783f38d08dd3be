namespace Tollaven;

/// <summary>Says through which link the game was installed.</summary>
public interface IReferrerService
{
    /// <summary>Calls back once, on any thread.</summary>
    void Read(Action<ReferrerAnswer> answer);
}

/// <param name="Code">One of the constants below. With any other code, the game asks again at the next launch.</param>
/// <param name="InstallBegin">In Unix seconds. 0 if unknown.</param>
public readonly record struct ReferrerAnswer(int Code, string? Referrer = null, long InstallBegin = 0)
{
    public const int ReferrerOk = 0, ReferrerFeatureNotSupported = 2;
}
