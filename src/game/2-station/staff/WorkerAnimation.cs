using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays what only workers do. <see cref="CustomerAnimation"/> plays how they walk and wait.</summary>
public sealed class WorkerAnimation : Component
{
    const float HandSpeed = 11, HandFade = 4; // how quickly the hand follows its target, and how quickly it starts and stops reaching
    const double WaveTime = 1.9;

    internal static readonly Motion[] Motions =
    [
        new("Serve") { Fade = 0.3f },
        new("Fuel") { Fade = 0.4f },
        new("Lift", ("", "Idle")) { Loops = false, Fade = 0.25f },
        new("Stretch", [.. CustomerAnimation.WalksOff, ("", "Idle")]) { Loops = false, Fade = 0.3f },
        new("Sit") { Fade = 0.4f },
        new("Sleep") { Fade = 0.6f },
    ];

    Animator animator = null!;
    Bones bones = null!;
    Vector3 hand;
    float handShare;
    double wavesUntil;

    /// <summary>A clip for the arms, which plays independently of the legs, and the bone at which it begins.</summary>
    public (string Bone, string Clip)? Arms { get; set; }
    /// <summary>The point that the right hand reaches for, as far as the arm allows.</summary>
    public Vector3? ReachesFor { get; set; }

    protected override void Created() => (animator, bones) = (Get<Animator>()!, Get<Bones>()!);

    public void Play(string state, float? fade = null) => animator.Play(state, fade);
    public void Wave() => wavesUntil = Clock.Now + WaveTime;

    /// <summary>Ends every working pose, so that the worker can walk off.</summary>
    public void Relax()
    {
        ReachesFor = null;
        if (animator.State is "Serve" or "Fuel" or "Lift")
            animator.Play("Idle", 0.3f);
    }

    protected override void Update()
    {
        var arms = animator.State is "Lift" or "Sleep" or "Sit" ? null
            : Arms ?? (Clock.Now < wavesUntil ? ("rig:RightShoulder", "Wave") : null);
        animator.PlayOn(arms?.Bone ?? "", arms?.Clip);
    }

    protected override void LateUpdate()
    {
        if (ReachesFor is { } goal)
            hand = handShare == 0 ? goal : Vector3.Lerp(hand, goal, Geometry.CatchUp(HandSpeed, Clock.Delta));
        handShare = Geometry.Towards(handShare, ReachesFor == null ? 0 : 1, HandFade * Clock.Delta);
        if (handShare > 0)
            bones.Reach("rig:RightHand", hand, Ease.SineInOut.At(handShare));
    }
}
