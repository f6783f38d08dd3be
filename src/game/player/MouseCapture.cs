using Tollaven.Engine;

namespace Tollaven;

/// <summary>While playing, the mouse turns the view. Escape gives the cursor back, a click on the world takes it again.</summary>
public sealed class MouseCapture : Component
{
    IDisposable? free;

    protected override void Update()
    {
        if (OnboardingModalScope.AnyModalOpen)
            return;
        if (free == null && App.Input.WasPressed("back"))
            free = App.Input.FreeCursor();
    }

    public void Recapture()
    {
        free?.Dispose();
        free = null;
    }

    protected override void Disabled() => Recapture();
}
