using Tollaven.Engine;

namespace Tollaven;

/// <summary>While playing, the mouse turns the view. Escape gives the cursor back, a click on the world takes it again.</summary>
public sealed class MouseCapture(SimulationPlayer player) : Component
{
    const double RestsAfterWork = 1; // a counter may close just before Escape was to do it

    IDisposable? free;
    double workedAt = double.MinValue;

    public bool IsFreed => free != null;

    protected override void Update()
    {
        if (player.state != SimulationPlayer.States.None)
            workedAt = App.Real.Now;
        // A gamepad's way back frees nothing: it has no click to take the mouse again.
        if (free == null && App.Input.WasPressed("Escape") && App.Real.Now > workedAt + RestsAfterWork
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
