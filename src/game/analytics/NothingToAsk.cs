namespace Tollaven;

/// <summary>Nothing the player does leaves his machine, so there is nothing to ask.</summary>
public sealed class NothingToAsk : IConsentService
{
    public void Ask(Action<bool> answered) => answered(true);

    public void OpenOptions(Action<bool> answered)
    {
        SimulationGameComponents.Instance?.notificationManager.OpenNotification("Nothing you do here leaves your computer.", 4);
        answered(true);
    }
}
