namespace Tollaven.Engine;

/// <summary>
/// One line of a figure's table: a state, and what leads on from it. That is a flag ("Walk"), a flag that is not set ("!Walk"),
/// or the end of the clip ("").
/// </summary>
public sealed record Motion(string State, params (string When, string To)[] Leads)
{
    public string Clip { get; init; } = State;
    public bool Loops { get; init; } = true;
    /// <summary>Seconds to come over from the state before.</summary>
    public float Fade { get; init; } = 0.2f;
}

/// <summary>Plays a figure's clips by a small table. It runs by the node's clock, whether anybody looks or not.</summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, Clip> clips;
    readonly Motion[] table;
    readonly HashSet<string> flags = [];

    Motion motion;
    Clip clip;

    // the pose it comes from, and room for the next
    Joint[] before = [], spare = [];
    float fade, faded;

    // the second clip, for one branch of bones
    Clip? second;
    int from, to;
    double secondTime;
    float secondShare, secondFade;
    bool secondStays;

    /// <summary>Begins in the table's first state.</summary>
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
    /// <summary>Seconds of the clip since the state began; it counts on while the clip repeats.</summary>
    public double Time { get; set; }
    public float Length => clip.Length;
    /// <summary>The figure is still coming over from the state before.</summary>
    public bool IsFading => faded < fade;
    /// <summary>How fast clips run: a hurried walk takes quicker steps.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Leads on at once, or as soon as a state is reached that listens to it.</summary>
    public void Set(string flag, bool value)
    {
        if (value ? flags.Add(flag) : flags.Remove(flag))
            LeadOn();
    }

    /// <summary>Goes to a state whatever the table says, from its beginning.</summary>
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

    /// <summary>This figure has its own way of doing something.</summary>
    public void Replace(string name, Clip with)
    {
        Find(name);
        clips[name] = with;
        if (motion.Clip == name)
            Come(with, motion.Fade);
    }

    /// <summary>A second clip takes a bone and all that hangs on it, such as an arm that carries; null gives them back.</summary>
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

    // Null for things without bones, which still have their states.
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
        LeadOn();
    }

    /// <summary>One step along the table.</summary>
    void LeadOn()
    {
        foreach (var (when, to) in motion.Leads)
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
        Come(Find(next.Clip), fade ?? next.Fade);
        motion = next;
        Time = 0;
    }

    void Come(Clip next, float fade)
    {
        KeepPose(fade);
        clip = next;
    }

    /// <summary>What follows begins from how the figure stands now.</summary>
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
