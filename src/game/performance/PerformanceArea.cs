/*
 * Sets the drawing quality on reset, from the saved choice or the graphics chip's name, and starts
 * the component that switches the frame rate while the game runs. The debug options show both, and
 * a quality entered there is also saved as the player's choice.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>How finely and how often the game is drawn on this machine.</summary>
public sealed class PerformanceArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Performance", "quality")
        {
            Value = () => Game.App.Look.Quality.Name,
            SetNumber = level => DeviceQualityTier.ApplyAndSave((int)level),
        },
        new("Performance", "Performance_FrameRate")
        {
            Title = "Frame rate",
            Value = () => $"{1 / Game.App.Real.Delta:0} / {Game.App.FrameRate}",
        },
    ];

    public override void Reset() => DeviceQualityTier.ApplyQualityLevel();
    public override void Start(Scene lasting) => lasting.Add(new Node(nameof(AdaptiveFrameBudget))).Add(new AdaptiveFrameBudget());
}
