using Tollaven.Engine;

namespace Tollaven;

/// <summary>A stain that the player can scrub away, all at once or bit by bit. It comes back the next day.</summary>
public sealed class Dirt(MeshView stain, CleaningBrush brush) : InteractableObject
{
    const float FirstSeconds = 2;
    const float speedDecreaseValuePerUpgrade = 0.3f, LeastSeconds = 0.3f;
    const string saveKeyCleaningSpeedUpgrade = "CleaningSpeedUpgrade";
    const float Reward = 1;
    const int Looks = 3;

    // The thin spots disappear first, as under a real brush.
    static readonly Surface surface = new("Dirt", """
        vec2 spot = place.xz * 9.0;
        float thick = clamp(0.5 + 0.35 * (sin(spot.x + 2.0 * sin(spot.y * 0.7)) + sin(spot.y * 1.3 + 1.7 * sin(spot.x * 0.9))), 0.0, 1.0);
        if (thick < amount * 1.05 - 0.05)
            discard;
        """);

    float cleaningProgress;
    bool isCleaning;

    public override bool ConditionForFrame => cleaningProgress < 1;
    public override string ActionSprite => "Brush";
    public override string HoldHint => "Hold to scrub";

    string CleanKey => $"{Node.Name}.clean";
    float CleaningSeconds =>
        MathF.Max(FirstSeconds - speedDecreaseValuePerUpgrade * App.Store.Get(saveKeyCleaningSpeedUpgrade, 0), LeastSeconds);

    /// <param name="number">Starts at 1. The saved game uses it to tell stains apart.</param>
    public static Node Make(Spot spot, int number, CleaningBrush brush)
    {
        Game.App.Look.Add(surface);
        var node = Game.App.Assets.Model($"dirt_{(number - 1) % Looks + 1}").Make().At(spot.Place, number * 137);
        (node.Name, node.Layer) = ($"dirt-{number}", Layers.Interactable);
        var stain = node.Get<MeshView>()!;
        stain.Materials = [.. stain.Materials.Select(_ => new Material(surface.Name))];
        node.Add(new BoxCollider(new(1.2f, 0.1f, 1.2f)) { Trigger = true });
        node.Add(new Dirt(stain, brush));
        return node;
    }

    protected override void Created()
    {
        ActiveSet<Dirt>.Add(this);
        Show(App.Store.Get(CleanKey, false) ? 1 : 0);
    }

    protected override void Destroyed() => ActiveSet<Dirt>.Remove(this);

    /// <summary>Brings the dirt back for a new day.</summary>
    public static void ResetAll()
    {
        foreach (var dirt in ActiveSet<Dirt>.Snapshot([]))
        {
            dirt.App.Store.Delete(dirt.CleanKey);
            dirt.StopCleaning();
            dirt.Show(0);
        }
    }

    public override void Interact()
    {
        if (The.Station.rotationActive)
            return;
        isCleaning = true;
        brush.Clean(Node.WorldPosition);
    }

    public override void ButtonReleased() => StopCleaning();

    protected override void Update()
    {
        if (!isCleaning)
            return;
        if (!IsFramed)
        {
            StopCleaning();
            return;
        }
        Show(MathF.Min(cleaningProgress + Clock.Delta / CleaningSeconds, 1));
        The.InteractButton.Progress = cleaningProgress;
        if (cleaningProgress == 1)
            Cleaned();
    }

    void Cleaned()
    {
        using (StationPreferenceBatch.Begin())
        {
            App.Store.Set(CleanKey, true);
            Deeds.Tell(new DirtCleaned());
            The.Cash.IncreaseCurrencyAndSave(Reward, "cleaning", position: Node.WorldPosition, showInDayStatistics: true);
        }
        StopCleaning();
        Sparkle.At(Scene, Node.WorldPosition);
        Vibrations.Soft();
    }

    void StopCleaning()
    {
        if (!isCleaning)
            return;
        isCleaning = false;
        The.InteractButton.Progress = 0;
        brush.Close();
    }

    void Show(float progress)
    {
        stain.Amount = cleaningProgress = progress;
        stain.Visible = progress < 1;
    }
}
