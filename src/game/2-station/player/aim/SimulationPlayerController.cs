using Tollaven.Engine;

namespace Tollaven;

/// <summary>Uses things when the interact button is pressed.</summary>
public sealed class SimulationPlayerController(TargetLookControl targetLookControl) : Component
{
    InteractableObject? pressed;

    /// <summary>The counter where the player is serving, or null. There, the button does the next step of the sale.</summary>
    public CheckoutCounter? counter;

    protected override void Started()
    {
        The.InteractButton.OnButtonDown.Add(OnClickInteractButton);
        The.InteractButton.OnButtonUp.Add(OnUpInteractButton);
    }

    void OnClickInteractButton()
    {
        if (counter != null)
        {
            if (counter.InteractWithOfferedPayment())
                Vibrations.Soft();
            return;
        }
        targetLookControl.Look();
        Use(targetLookControl.interactableObjectLooking);
        if (pressed == null && targetLookControl.Refusal is { } refusal)
            The.Toasts.OpenNotification(refusal, 2.5f);
    }

    void Use(InteractableObject? target)
    {
        if (target == null)
            return;
        pressed = target;
        Vibrations.Soft(); // before Interact, which may replace it with a stronger vibration
        target.Interact();
    }

    void OnUpInteractButton()
    {
        var released = pressed.Alive();
        pressed = null;
        released?.ButtonReleased();
    }
}
