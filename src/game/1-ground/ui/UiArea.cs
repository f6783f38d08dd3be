using Tollaven.Engine;

namespace Tollaven;

/// <summary>Windows, buttons and the HUD.</summary>
public sealed class UiArea : Area
{
    public override KeyBinding[] Keys => [new("settings", "P"), new("leave anyway", "L") { In = "unsaved" }];

    public override void Reset()
    {
        OnboardingModalScope.ResetScopes();
        PlayerView.Reset();
    }

    public override void Start(Scene lasting)
    {
        lasting.Add(new Node(nameof(EscapeKey))).Add(new EscapeKey());
        lasting.Add(new Node(nameof(FullScreenKey))).Add(new FullScreenKey());
        lasting.Add(new Node(nameof(SaveWatch))).Add(new SaveWatch());
    }
}
