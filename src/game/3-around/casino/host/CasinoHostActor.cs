using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Zadovo, the casino's owner. He turns to the player, and moves his mouth, head and hands while he talks.</summary>
public sealed partial class CasinoHostActor : Component
{
    const float WalkSpeed = 2.7f;
    const float Smile = 0.45f; // how far his mouth is open while he says nothing
    const float MostNod = 14;

    // Makes the owner brighter. Otherwise his ivory suit would look grey under the canopy and at night.
    static readonly Surface limelight = new("Limelight", """
        glow = albedo * vec3(0.34, 0.29, 0.22) * (0.3 + 0.7 * max(dot(normalize(facing), normalize(eye.xyz - place)), 0.0));
        """);

    static readonly Motion[] motions =
    [
        new("Offer", ("", "Offering")) { Loops = false, Fade = 0.22f },
        new("Offering") { Fade = 0.1f },
        new("Speak", CustomerAnimation.WalksOff) { Fade = 0.45f },
        new("Beckon", CustomerAnimation.WalksOff) { Fade = 0.3f },
    ];

    readonly Node lookAt, lips;
    readonly Animator animator;
    readonly Bones bones;
    readonly AIMovement movement;
    readonly HostInvitation invitation;
    readonly TrafficSense traffic;
    bool speaking;
    float speechWeight, nod, clock;

    CasinoHostActor(Node body, Node lookAt)
    {
        this.lookAt = lookAt;
        animator = body.Get<Animator>()!;
        bones = body.Get<Bones>()!;
        movement = body.Get<AIMovement>()!;
        var face = Game.App.Assets.Model("casino_owner_mouth").Make();
        bones.Hold(face, "rig:Head");
        lips = face.Part("Lips");
        lips.Get<MeshView>()!.CastsShadow = false;
        Head = face.Add(new Node("Head") { Position = new(0, 0.1f, 0) });
        invitation = body.Add(new HostInvitation(animator, bones));
        traffic = body.Add(new TrafficSense(Walker) { LeadsOthers = true });
        // Everybody makes way for him.
        Walker.Priority = int.MaxValue;
        Walker.TurnSpeed = 250;
        Walker.StoppingDistance = ArriveDistance;
    }

    public Node Head { get; }
    public Vector3 ConversationLookPoint => Head.WorldPosition + new Vector3(0, 0.09f, 0);

    public bool IsOffering => invitation.IsOffering;
    public Vector3 InvitationWorldPosition => invitation.Place;

    Walker Walker => movement.Walker;

    /// <summary>Creates the owner at this position, in the place where the player is.</summary>
    public static CasinoHostActor Spawn(Vector3 position, float yaw, Node lookAt)
    {
        var body = Townspeople.Make("casino_owner", WalkSpeed, CasinoHostNavigation.Gait, "casino_owner_clips", motions);
        (body.Name, body.Clock) = ("Zadovo - casino owner", Game.App.Real);
        Game.App.Look.Add(limelight);
        var skin = body.InChildren<MeshView>().First(view => view.Mesh.BoneWeights.Length > 0);
        skin.Materials = Array.ConvertAll(skin.Materials, _ => new Material(limelight.Name));
        if (!CasinoHostNavigation.IsInTown)
            body.Scale *= CasinoPatronView.Size;
        Townspeople.LetIn(body);
        var host = body.Add(new CasinoHostActor(body, lookAt));
        body.At(position, yaw).PickUpTo(Place.Current!.Node);
        return host;
    }

    public void SetSpeaking(bool value) => speaking = value;

    /// <summary>Makes the owner hold out his card. The callback runs if the player clicks on the card.</summary>
    public void OfferInvitation(Action onAccepted) => invitation.Offer(onAccepted);
    /// <summary>Gives the card to a player who accepted in another way than by clicking on it.</summary>
    public void TakeInvitation() => invitation.Take();

    protected override void Disabled() => CancelMovement();

    protected override void Update()
    {
        clock += Clock.Delta;
        speechWeight = Geometry.Towards(speechWeight, speaking ? 1 : 0, 5 * Clock.Delta);
        var stands = !IsMovingToDestination || escortWaiting;
        if (stands)
            movement.RotateToPosition(lookAt.WorldPosition, 5);

        var gesture = !stands ? null : speaking ? "Speak" : escortWaiting ? "Beckon" : null;
        var isFree = animator.State is "Idle" or "Idle shift" or "Look around" or "Speak" or "Beckon";
        if (gesture != null && gesture != animator.State && isFree && movement.IsFacing(lookAt.WorldPosition))
            animator.Play(gesture);
        else if (gesture == null && animator.State is "Speak" or "Beckon")
            animator.Play("Idle", 0.45f);
    }

    protected override void LateUpdate()
    {
        // Two waves that are never in step give the irregular rhythm of syllables.
        var syllable = speechWeight * MathF.Sin(7.8f * clock) * MathF.Sin(3.1f * clock);
        // While he is idle, CustomerAnimation makes him look at the player. This does the same during his own gestures.
        var looks = animator.State is "Offer" or "Offering" or "Speak" or "Beckon";
        var towards = looks ? Math.Clamp((lookAt.WorldPosition - ConversationLookPoint).Pitch(), -MostNod, MostNod) : 0;
        nod = Geometry.Towards(nod, towards, 60 * Clock.Delta);
        bones.Turn("rig:Spine1", 1.5f * speechWeight * MathF.Sin(1.6f * clock));
        bones.Turn("rig:Head", 2 * speechWeight * MathF.Sin(1.8f * clock), nod + 2.6f * syllable);

        var open = speaking ? MathF.Sqrt(MathF.Abs(syllable)) : 0;
        var height = Geometry.Lerp(Smile, 1, open);
        lips.Scale = new(1 - 0.2f * open, height, height);
    }
}
