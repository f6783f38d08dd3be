using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Animates the money case. It hovers with its lid open, turns towards the player, and jumps when the money is claimed. All lengths are
/// in the model's units, because the whole case is scaled down.
/// </summary>
public sealed class RestaurantCashBoxView(Node motion) : Component
{
    const float ClaimDuration = 1.26f;
    const float hoverHeight = 3.5f, bobHeight = 0.12f, swayDistance = 0.22f, floatDuration = 2.8f, tiltAngle = 4.5f;
    const float LidAjar = 104, LidLow = 76, LidWide = 119;
    const float Leap = 0.19f;
    const float TurnTime = 0.8f;

    static readonly Vector3 HoverPosition = new(0, hoverHeight, 0);
    static readonly Vector3 Squashed = new(1.06f, 0.88f, 1.05f), Stretched = new(0.96f, 1.12f, 0.96f), Settled = new(0.985f);

    // The case glows in the dark, so that it is as easy to find as by day.
    static readonly Surface shining = new("Money case", "glow = albedo * (0.08 + 0.5 * night);", EveningLights.Night);

    readonly Node lid = motion.Part("Lid");
    CashBoxGlitter glitter = null!;
    (Vector3 Place, Quaternion Turn, Vector3 Size) claimedAt;
    float idleAge, claimAge = float.PositiveInfinity;
    float turnSpeed;

    public bool IsClaiming => claimAge < ClaimDuration;
    /// <summary>The position of the money in the world.</summary>
    public Vector3 RewardOrigin => motion.ToWorld(new(0, 0.95f, 0.12f));

    protected override void Created()
    {
        glitter = new(Node.Add(new Node("Glitter")));
        motion.Position = HoverPosition;
        App.Look.Add(shining);
        var material = new Material(shining.Name);
        foreach (var mesh in Node.InChildren<MeshView>())
            mesh.Materials = [.. mesh.Materials.Select(each => each == Material.Solid ? material : each)];
    }

    public void PlayClaim()
    {
        if (IsClaiming)
            return;
        claimedAt = (motion.Position, motion.Rotation, motion.Scale);
        claimAge = 0;
        idleAge = floatDuration; // after the jump, the case hovers on from its middle position, without the wobble at the beginning
    }

    protected override void Update()
    {
        var yaw = Node.Rotation.Yaw();
        var toPlayer = yaw + Geometry.AngleTo(yaw, (The.Player.Feet - Node.WorldPosition).Yaw());
        Node.Rotation = Geometry.Turn(Geometry.Follow(yaw, toPlayer, ref turnSpeed, TurnTime, Clock.Delta));
        claimAge += Clock.Delta;
        if (IsClaiming)
            Jump();
        else
            Hover(idleAge += Clock.Delta);
        glitter.Show(motion, Clock.Delta, burstAge: claimAge - 0.25f, showsMoney: !IsClaiming);
    }

    void Hover(float age)
    {
        var swing = MathF.Tau * age / floatDuration;
        var (sway, breath) = (MathF.Sin(swing), MathF.Sin(2 * swing));
        var wobble = 1 - 0.14f * MathF.Exp(-9 * age) * MathF.Cos(16 * age);
        motion.Position = HoverPosition + new Vector3(swayDistance * sway, bobHeight * sway * sway, 0);
        motion.Rotation = Geometry.Turn(6 * MathF.Sin(swing / 2), 1.5f * breath, -tiltAngle * sway);
        motion.Scale = new Vector3(1 - 0.015f * breath, 1 + 0.025f * breath, 1 - 0.015f * breath) * wobble;
        OpenLid(LidAjar);
    }

    /// <summary>Animates the jump: the case ducks, jumps up with its lid wide open, and bounces when it comes down.</summary>
    void Jump()
    {
        var duck = Phase(0, 0.09f, Ease.QuadOut);
        var height = Leap * (Phase(0.14f, 0.19f, Ease.CubicOut) - Phase(0.34f, 0.27f, Ease.BounceOut));
        motion.Position = Vector3.Lerp(claimedAt.Place, HoverPosition, duck) + new Vector3(0, height, 0);
        motion.Rotation = Quaternion.Slerp(claimedAt.Turn, Quaternion.Identity, duck);

        var size = Vector3.Lerp(claimedAt.Size, Squashed, duck);
        size = Vector3.Lerp(size, Stretched, Phase(0.14f, 0.19f, Ease.BackOut));
        size = Vector3.Lerp(size, Vector3.One, Phase(0.34f, 0.3f, Ease.ElasticOut));
        size = Vector3.Lerp(size, Settled, Phase(1.06f, 0.08f, Ease.QuadOut));
        motion.Scale = Vector3.Lerp(size, Vector3.One, Phase(1.14f, 0.12f, Ease.BackOut));

        var angle = Geometry.Lerp(LidAjar, LidLow, Phase(0, 0.1f, Ease.QuadIn));
        angle = Geometry.Lerp(angle, LidWide, Phase(0.14f, 0.2f, Ease.BackOut));
        OpenLid(Geometry.Lerp(angle, LidAjar, Phase(0.34f, 0.32f, Ease.BounceOut)));
    }

    /// <summary>The progress of one part of the jump, from 0 to 1.</summary>
    /// <param name="from">When this part begins, in seconds after the claim.</param>
    /// <param name="seconds">How long it takes.</param>
    float Phase(float from, float seconds, Ease ease) => ease.At(Math.Clamp((claimAge - from) / seconds, 0, 1));

    void OpenLid(float degrees) => lid.Rotation = Geometry.Turn(0, LidAjar - degrees);
}
