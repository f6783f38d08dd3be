using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets Escape free the mouse, which otherwise turns the view. A click on the world captures it again.</summary>
public sealed class MouseCapture(SimulationPlayer player) : Component
{
    const double IgnoresEscapeFor = 1; // seconds; the press may have been meant to leave a counter that has just closed automatically

    IDisposable? free;
    double busyAt = double.MinValue;

    public bool IsFreed => free != null;

    protected override void Update()
    {
        if (player.state != SimulationPlayer.States.None)
            busyAt = App.Real.Now;
        // A gamepad's back button doesn't free the mouse, because a gamepad can't click to capture it again.
        if (free == null && App.Input.WasPressed("Escape") && App.Real.Now > busyAt + IgnoresEscapeFor
            && !OnboardingModalScope.BlocksTaskHud)
            free = App.Input.FreeCursor();
    }

    public void Recapture()
    {
        free?.Dispose();
        free = null;
    }

    protected override void Disabled() => Recapture();
}
