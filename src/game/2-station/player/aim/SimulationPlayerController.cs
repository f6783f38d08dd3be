using Tollaven.Engine;

namespace Tollaven;

/// <summary>Turns presses of the interact button into the use of things.</summary>
public sealed class SimulationPlayerController(TargetLookControl targetLookControl) : Component
{
    InteractableObject? pressed;

    /// <summary>Where the player serves now. There, the button does the next thing that is due.</summary>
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
        if (pressed == null && targetLookControl.IsTooFar)
            The.Toasts.OpenNotification("Come a little closer.", 2.5f);
    }

    void Use(InteractableObject? target)
    {
        if (target == null)
            return;
        pressed = target;
        Vibrations.Soft(); // first: a stronger shake of the thing's own takes its place
        target.Interact();
    }

    void OnUpInteractButton()
    {
        var released = pressed.Alive();
        pressed = null;
        released?.ButtonReleased();
    }
}
