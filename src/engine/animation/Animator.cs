namespace Tollaven.Engine;

/// <summary>
/// A state of an <see cref="Animator"/>, with its transitions to other states. When names a flag that has to be set ("Walk") or not set
/// ("!Walk"). If it is empty, the transition happens at the end of the clip.
/// </summary>
public sealed record Motion(string State, params (string When, string To)[] Transitions)
{
    public string Clip { get; init; } = State;
    public bool Loops { get; init; } = true;
    /// <summary>Seconds to blend from the previous state.</summary>
    public float Fade { get; init; } = 0.2f;
}

/// <summary>
/// Plays a figure's clips according to a table of states. It runs with the node's clock, whether the figure can be seen or not.
/// </summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, Clip> clips;
    readonly Motion[] table;
    readonly HashSet<string> flags = [];

    Motion motion;
    Clip clip;

    // the pose that the figure blends from, and an array to reuse for the next one
    Joint[] before = [], spare = [];
    float fade, faded;

    // a second clip, which only moves one branch of the bones
    Clip? second;
    int from, to;
    double secondTime;
    float secondShare, secondFade;
    bool secondStays;

    /// <param name="table">The figure begins in the first state.</param>
    public Animator(IReadOnlyDictionary<string, Clip> clips, params Motion[] table)
    {
        this.clips = new(clips);
        this.table = table;
        foreach (var line in table)
            Find(line.Clip);
        motion = table[0];
        clip = Find(motion.Clip);
    }

    public string State => motion.State;
    /// <summary>Seconds of the clip that were played since the state began. Goes on counting while the clip repeats.</summary>
    public double Time { get; set; }
    public float Length => clip.Length;
    /// <summary>True while the figure blends from its previous pose.</summary>
    public bool IsFading => faded < fade;
    /// <summary>How fast clips are played. People in a hurry take quicker steps.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Sets or clears a flag. If a transition waits for that, the next state begins at once.</summary>
    public void Set(string flag, bool value)
    {
        if (value ? flags.Add(flag) : flags.Remove(flag))
            FollowTransitions();
    }

    /// <summary>Starts a state from its beginning, even if no transition leads there.</summary>
    public void Play(string state, float? fade = null)
    {
        foreach (var line in table)
        {
            if (line.State != state)
                continue;
            Enter(line, fade);
            return;
        }
        throw new ArgumentException($"There is no state \"{state}\".");
    }

    /// <summary>Replaces a clip for this figure only.</summary>
    public void Replace(string name, Clip with)
    {
        Find(name);
        clips[name] = with;
        if (motion.Clip == name)
            FadeTo(with, motion.Fade);
    }

    /// <summary>Plays a second clip on a bone and everything below it, such as an arm that carries something.</summary>
    /// <param name="name">Null ends the second clip.</param>
    public void PlayOn(string bone, string? name, float fade = 0.2f)
    {
        secondFade = fade;
        secondStays = name != null;
        if (name == null || Bones is not { } bones || second == Find(name))
            return;
        if (second != null)
            KeepPose(fade);
        second = Find(name);
        from = bones.Skeleton.Find(bone);
        to = bones.Skeleton.EndOf(from);
        secondTime = 0;
    }

    protected override void Created()
    {
        if (Bones is { } bones)
            bones.Animator = this;
    }

    // Null for things without bones. They still have states.
    Bones? Bones => Node?.Get<Bones>();

    protected override void Enabled() => App.Figures.Add(this);

    internal void Advance()
    {
        Time += Clock.Delta * Speed;
        faded += Clock.Delta;
        secondTime += Clock.Delta;
        secondShare = Geometry.Towards(secondShare, secondStays ? 1 : 0, secondFade <= 0 ? 1 : Clock.Delta / secondFade);
        if (secondShare == 0 && !secondStays)
            second = null;
        FollowTransitions();
    }

    /// <summary>Starts the next state if the condition of a transition is met.</summary>
    void FollowTransitions()
    {
        foreach (var (when, to) in motion.Transitions)
        {
            var goes = when == "" ? Time >= Length
                : when[0] == '!' ? !flags.GetAlternateLookup<ReadOnlySpan<char>>().Contains(when.AsSpan(1))
                : flags.Contains(when);
            if (!goes)
                continue;
            Play(to);
            return;
        }
    }

    void Enter(Motion next, float? fade)
    {
        FadeTo(Find(next.Clip), fade ?? next.Fade);
        motion = next;
        Time = 0;
    }

    void FadeTo(Clip next, float fade)
    {
        KeepPose(fade);
        clip = next;
    }

    /// <summary>Keeps the current pose, to blend from it.</summary>
    void KeepPose(float fade)
    {
        if (Bones is { } bones)
        {
            Array.Resize(ref spare, bones.Skeleton.Bones.Length);
            Pose(bones.Skeleton, spare);
            (before, spare) = (spare, before);
        }
        (this.fade, faded) = (fade, 0);
    }

    internal void Pose(Skeleton skeleton, Span<Joint> joints)
    {
        clip.Pose(skeleton, motion.Loops && Length > 0 ? Time % Length : Time, joints, 0, joints.Length);
        if (second != null)
        {
            Span<Joint> branch = stackalloc Joint[joints.Length];
            second.Pose(skeleton, secondTime % Math.Max(second.Length, 0.01), branch, from, to);
            for (var i = from; i < to; i++)
                joints[i] = Joints.Mix(joints[i], branch[i], secondShare);
        }
        if (faded >= fade || before.Length == 0)
            return;
        var share = Ease.SineInOut.At(faded / fade);
        for (var i = 0; i < joints.Length; i++)
            joints[i] = Joints.Mix(before[i], joints[i], share);
    }

    Clip Find(string name) => clips.TryGetValue(name, out var found) ? found
        : throw new ArgumentException($"There is no clip \"{name}\"; there are {string.Join(", ", clips.Keys)}.");
}
