namespace Tollaven;

public enum ConsentStatus { Undetermined, NotRequired, Required, Obtained }

public sealed record ConsentError(int Code, string Message);

/// <summary>A service's own window, loaded and not shown yet.</summary>
public interface IConsentForm : IDisposable
{
    void Show(Action<ConsentError?> dismissed);
}

/// <summary>Asks what the law wants asked before adverts are shown. Any call may throw; answers come on the game's thread.</summary>
public interface IConsentService
{
    /// <summary>The player's consent as it was last found out, also in an earlier run.</summary>
    ConsentStatus Status { get; }
    /// <summary>The player must be able to come back to his answers.</summary>
    bool PrivacyOptionsRequired { get; }
    bool CanRequestAds { get; }
    /// <summary>False while asking again would be in vain, as without a network.</summary>
    bool IsReachable { get; }
    /// <summary>Finds out anew what has to be asked.</summary>
    void RequestUpdate(Action<ConsentError?> answered);
    void LoadForm(Action<IConsentForm?, ConsentError?> loaded);
    void ShowPrivacyOptions(Action<ConsentError?> dismissed);
}
