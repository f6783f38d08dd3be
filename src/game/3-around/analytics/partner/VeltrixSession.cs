using Tollaven.Engine;

namespace Tollaven;

/// <summary>Starts the telemetry partner's session, and reports the state of the game to it at regular intervals.</summary>
public static class VeltrixSession
{
    const double SnapshotEvery = 20;

    public static void Create(Node home) => home.Every(SnapshotEvery, VeltrixGameState.Refresh);

    /// <summary>Starts a session if the player has agreed and none runs. The caller takes care of timeouts and retries.</summary>
    public static void TryStart(Action<bool> completed)
    {
        if (!Services.Partner.CollectionAllowed || VeltrixTracking.Active)
        {
            completed(VeltrixTracking.Active);
            return;
        }
        var program = typeof(Game).Assembly.GetName();
        Services.Partner.StartSession(VeltrixTracking.Data("gameName", program.Name, "appVersion", program.Version?.ToString(3)), started =>
        {
            VeltrixGameState.Refresh();
            if (started)
                VeltrixTracking.ReportAdInterruptedByAppClose();
            Game.Log.Info(started ? "[Veltrix] Session started." : "[Veltrix] Session did not start; retrying later.");
            completed(started);
        });
    }
}
