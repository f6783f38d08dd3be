/*
 * Resets the shared static state at every start, then adds sound and key names to the lasting
 * scene. Game.Begin must run first, because clocks and texts come from Game.App.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Time, saving, texts and sound. All other areas use them.</summary>
public sealed class FoundationArea : Area
{
    public override DebugOption[] DebugOptions =>
    [
        new("Utilities", "Game_Speed")
        {
            // The setter clamps: 0 becomes 1, so it can't stop the game, and 8 becomes 5.
            Value = () => Game.App.Game.Scale,
            SetNumber = speed => Game.App.Game.Scale = Math.Clamp(speed, 1, 5),
        },
        new("Utilities", "language") { Value = () => Loc.Current, Set = Loc.Set },
        new("Time", "calendar")
        {
            Title = "Date (add hours)",
            Value = () => Game.App.Calendar.Local.ToString("s"),
            SetNumber = hours => Game.App.Calendar.Skip(TimeSpan.FromHours(hours)),
        },
    ];

    public override void Reset()
    {
        StationOpening.Reset();
        StationSimulationTime.Reset();
        StationPreferenceBatch.Reset();
        StationPreferenceFlusher.Reset();
        // Takes the saved language if supported, else the device's, else English, without raising
        // Loc.Changed.
        Loc.Init();
    }

    public override void Start(Scene lasting)
    {
        lasting.Add(SoundManager.Make(lasting.App));
        // Lives in the lasting scene to refresh labels whenever the input device changes.
        lasting.Add(new Node(nameof(KeyNames))).Add(new KeyNames());
    }
}
