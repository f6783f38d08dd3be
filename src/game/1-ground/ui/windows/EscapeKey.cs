using Tollaven.Engine;

namespace Tollaven;

/// <summary>Escape presses the close button of the window on top.</summary>
public sealed class EscapeKey : Component
{
    // This runs in LateUpdate. Otherwise other code that uses Escape would find the window closed and react to the same press.
    protected override void LateUpdate()
    {
        if (App.Input.WasPressed("back") && OnboardingModalScope.Top is { } top)
            CloseButtonIn(top.Node)?.Click();
    }

    static CloseButton? CloseButtonIn(Node branch)
    {
        if (!branch.Active)
            return null;
        if (branch is CloseButton button)
            return button;
        foreach (var child in branch.Children)
        {
            if (CloseButtonIn(child) is { } found)
                return found;
        }
        return null;
    }
}
