namespace Tollaven;

public enum ConsentStatus { Undetermined, NotRequired, Required, Obtained }

public sealed record ConsentError(int Code, string Message);

/// <summary>A window of the consent service that is loaded but not shown yet.</summary>
public interface IConsentForm : IDisposable
{
    void Show(Action<ConsentError?> dismissed);
}

/// <summary>
/// Asks the questions that the law requires before adverts are shown. Any call may throw. Answers come on the game's thread.
/// </summary>
public interface IConsentService
{
    /// <summary>The last known state of the player's consent, even from an earlier run.</summary>
    ConsentStatus Status { get; }
    /// <summary>True if the player must be able to change their answers later.</summary>
    bool PrivacyOptionsRequired { get; }
    bool CanRequestAds { get; }
    /// <summary>False while a request could only fail, for example without a network.</summary>
    bool IsReachable { get; }
    /// <summary>Checks again which questions have to be asked.</summary>
    void RequestUpdate(Action<ConsentError?> answered);
    void LoadForm(Action<IConsentForm?, ConsentError?> loaded);
    void ShowPrivacyOptions(Action<ConsentError?> dismissed);
}
