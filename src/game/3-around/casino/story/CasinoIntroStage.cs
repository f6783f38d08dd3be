using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Everything that the chapters of the story share: the owner, the player's controls, the pointers and the screen.</summary>
sealed class CasinoIntroStage(CasinoIntroPresentation view) : Component
{
    public const double Patience = 0.2; // seconds between two checks whether the story can continue

    Routine? story, hostMovement;
    Hold? musicDuck;

    public CasinoIntroPresentation View => view;
    public CasinoIntroControls Controls { get; } = new();
    /// <summary>The arrows on the ground.</summary>
    public CasinoGuidePath Trail { get; private set; } = null!;
    public CasinoHostActor? Host { get => field.Alive(); private set; }
    public bool IsPlaying => story is { IsDone: false };

    protected override void Created()
    {
        Add(Controls);
        Trail = CasinoGuidePath.Create(Node);
        view.Dialogue.SpeakingChanged.Add(SpeakingChanged);
    }

    public void Play(IEnumerator<Wait> steps) => story = Run(steps);
    public void Stop() => story?.Stop();

    /// <summary>
    /// Interrupts the story, without changing the saved state. The routine has to yield the result, and will not continue after that.
    /// </summary>
    public Wait Defer(string reason)
    {
        CasinoIntro.SaveDeferred(true);
        Deeds.Tell(new CasinoStoryDeferred(reason));
        story!.Stop();
        return Wait.Frame;
    }

    public void BringHost(Vector3 spot) =>
        Host = CasinoHostActor.Spawn(spot, (The.Player.Feet - spot).Yaw(), The.Player.playerCamera);

    public void MoveHost(IEnumerator<Wait> steps) => hostMovement = Run(steps);

    public void StopHostMovement()
    {
        Host?.CancelMovement();
        hostMovement?.Stop();
    }

    /// <summary>Returns true once for each walk that the owner had to give up.</summary>
    public bool RecoverBlockedHost()
    {
        if (Host is not { MovementFailed: true })
            return false;
        StopHostMovement();
        return true;
    }

    public void DestroyHost()
    {
        StopHostMovement();
        Host?.Node.Destroy();
        Host = null;
    }

    public void PointAt(Node? target, bool inCasino = false, bool question = false) =>
        The.Hud.itemPointer.SetItemTransformForTutorials(target, hideDistance: 0, inCasino, question);

    public void HideGuidance()
    {
        PointAt(null);
        Trail.Hide();
        view.HideHint();
    }

    void SpeakingChanged(bool speaking)
    {
        Host?.SetSpeaking(speaking);
        musicDuck?.Dispose();
        if (speaking && CasinoDialogue.VoiceEnabled)
            musicDuck = The.Sound.DuckMusic();
    }
}
