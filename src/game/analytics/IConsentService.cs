namespace Tollaven;

/// <summary>Asks players what the game may share, where there is anything to ask.</summary>
public interface IConsentService
{
    /// <summary>Finds out what has to be asked, asks it, and then tells whether ads may be shown.</summary>
    void Ask(Action<bool> answered);
    /// <summary>The player wants to look at his choices again.</summary>
    void OpenOptions(Action<bool> answered);
}
