using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Uses what is aimed at, as long as one click, key or finger holds it. The HUD draws it: this icon, lit while there is something to
/// use, with the progress of a hold around it.
/// </summary>
public sealed class InteractButton : Singleton<InteractButton>
{
    public const string StartingSprite = "Hand";
    const int Key = int.MinValue;

    int? activePointer;

    public Signal OnButtonDown { get; } = new();
    public Signal OnButtonUp { get; } = new();

    /// <summary>An icon's name.</summary>
    public string Image { get; private set; } = StartingSprite;
    /// <summary>There is something to use.</summary>
    public bool IsLit { get; private set; }
    /// <summary>How much of a hold is done, 0 to 1. Whoever is being held says so; it ends with the press.</summary>
    public float Progress { get; set; }
    public bool IsHeld => activePointer != null;

    public void SetActionImage(string sprite) => (Image, IsLit) = (sprite, true);
    public void ResetActionImage() => (Image, IsLit) = (StartingSprite, false);

    /// <summary>A second finger does nothing until the first one is lifted.</summary>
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
