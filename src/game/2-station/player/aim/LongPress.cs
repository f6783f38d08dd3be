namespace Tollaven;

/// <summary>Something that is only used after the player has held the button for a while.</summary>
public abstract class LongPress(float seconds) : InteractableObject
{
    float? held;

    public override void Interact() => held = 0;

    public override void ButtonReleased()
    {
        if (held == null)
            return;
        held = null;
        The.InteractButton.Progress = 0;
    }

    protected override void Update()
    {
        if (held is not { } before)
            return;
        held = before + Clock.Delta;
        The.InteractButton.Progress = MathF.Min(before / seconds, 1);
        if (!IsFramed || !ConditionForFrame)
            ButtonReleased();
        else if (held >= seconds)
        {
            ButtonReleased();
            CloseFrame();
            Complete();
        }
    }

    protected abstract void Complete();
}
