using Tollaven.Engine;

namespace Tollaven;

/// <summary>While playing, the mouse turns the view. Escape gives the cursor back, a click on the world takes it again.</summary>
public sealed class MouseCapture(SimulationPlayer player) : Component
{
    IDisposable? free;

    public bool IsFreed => free != null;

    protected override void Update()
    {
        // At a counter, Escape is for leaving it. A gamepad's way back frees nothing: it has no click to take the mouse again.
        if (free == null && App.Input.WasPressed("Escape") && player.state == SimulationPlayer.States.None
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
