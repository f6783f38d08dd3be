using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The button that uses the thing the player aims at. A click, a key or a finger can press it. <see cref="InteractDisc"/> draws it on the
/// HUD.
/// </summary>
public sealed class InteractButton : Singleton<InteractButton>
{
    public const string StartingSprite = "Hand";
    const int Key = int.MinValue;

    int? activePointer;

    public Signal OnButtonDown { get; } = new();
    public Signal OnButtonUp { get; } = new();

    /// <summary>The icon's name.</summary>
    public string Image { get; private set; } = StartingSprite;
    /// <summary>True if there is something to use.</summary>
    public bool IsLit { get; private set; }
    /// <summary>How much of a long press is done, from 0 to 1. The thing that is being used sets this.</summary>
    public float Progress { get; set; }
    public bool IsHeld => activePointer != null;

    public void SetActionImage(string sprite) => (Image, IsLit) = (sprite, true);
    public void ResetActionImage() => (Image, IsLit) = (StartingSprite, false);

    /// <summary>Presses the button. A second finger does nothing until the first one is lifted.</summary>
    public void Press(int pointer)
    {
        if (IsHeld || OnboardingModalScope.AnyModalOpen)
            return;
        activePointer = pointer;
        OnButtonDown.Raise();
    }

    public void Release(int pointer)
    {
        if (activePointer == pointer)
            CancelPress();
    }

    public void CancelPress()
    {
        if (!IsHeld)
            return;
        activePointer = null;
        Progress = 0;
        OnButtonUp.Raise();
    }

    protected override void Update()
    {
        if (App.Input.WasPressed("interact"))
            Press(Key);
        if (!App.Input.IsHeld("interact"))
            Release(Key);
        if (OnboardingModalScope.AnyModalOpen)
            CancelPress();
    }

    protected override void Disabled() => CancelPress();
}
