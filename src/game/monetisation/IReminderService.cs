namespace Tollaven;

/// <summary>Calls the player when something is ready.</summary>
public interface IReminderService
{
    /// <summary>One for each matter: a new one takes the place of the old.</summary>
    void Remind(string matter, DateTime utc, string text);
    void Forget(string matter);
}
