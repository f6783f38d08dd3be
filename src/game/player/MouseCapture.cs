using Tollaven.Engine;

namespace Tollaven;

/// <summary>While playing, the mouse turns the view. Escape gives the cursor back, a click on the world takes it again.</summary>
public sealed class MouseCapture(SimulationPlayer player) : Component
{
    IDisposable? free;

    protected override void Update()
    {
        // At a counter, Escape is for leaving it.
        if (free == null && App.Input.WasPressed("back") && player.state == SimulationPlayer.States.None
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
