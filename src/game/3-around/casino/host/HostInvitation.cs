/*
 * Shows a card in the owner's hand and turns a click on it into a callback. Offer shows the card
 * and starts the gesture, and once the animator reaches "Offering", Update makes the seal glint
 * and looks for clicks. A click runs Take and then the callback, while a direct call to Take only
 * starts the flight. The flight ends in PutAway, which also ends an offer when the owner sets off
 * or is disabled.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card in the owner's left hand. It glints until the player clicks on it, and then flies to them.</summary>
public sealed class HostInvitation : Component
{
    const float GlintEvery = 3.6f, GlintTime = 0.65f;
    const double Flight = 0.34;

    static readonly Vector3 inHand = new(-0.07f, 0.128f, 0), inFrontOfCamera = new(0.14f, -0.22f, 0.52f);

    readonly Animator animator;
    readonly Node card = Game.App.Assets.Model("invitation").Make();
    readonly Node sealGlint;
    Action? accepted;
    /// <summary>
    /// Take sets this and nothing clears it, so a card that was taken can't be offered again.
    /// </summary>
    bool accepting;
    Pointer? pressed;

    public HostInvitation(Animator animator, Bones bones)
    {
        this.animator = animator;
        sealGlint = card.Part("Seal glint");
        bones.Hold(card, "rig:LeftHold");
        card.Position = inHand;
        card.Active = false;
        sealGlint.Active = false;
    }

    /// <summary>True while the owner's arm is fully stretched out, so that the player can take the card.</summary>
    public bool IsOffering => !accepting && animator.State == "Offering";
    public Vector3 Place => card.WorldPosition;

    Camera Camera => App.Look.Camera;

    /// <summary>Holds out the card. Does nothing if the player has already taken it.</summary>
    public void Offer(Action onAccepted)
    {
        if (accepting)
            return;
        accepted = onAccepted;
        card.Active = true;
        card.Scale = new(0.01f);
        card.ScaleTo(Vector3.One, 0.4).Ease(Ease.CubicOut);
        animator.Play("Offer");
    }

    /// <summary>
    /// Drops the callback too, so an offer that was withdrawn can no longer be accepted.
    /// </summary>
    public void PutAway()
    {
        (accepted, card.Active) = (null, false);
        if (animator.State is "Offer" or "Offering")
            animator.Play("Idle", 0.32f);
    }

    public void Take()
    {
        if (accepting || !card.Active)
            return;
        accepting = true;
        card.PickUpTo(Node);
        var (from, turn) = (card.WorldPosition, card.WorldRotation);
        card.Tween("flight", Flight, share =>
        {
            var come = Ease.CubicOut.At(share);
            // Worked out anew at each step, so the card still reaches the view if the camera moves
            // during the flight.
            var goal = Camera.Place + Vector3.Transform(inFrontOfCamera, Camera.Turn);
            card.WorldPosition = Vector3.Lerp(from, goal, come) + new Vector3(0, 0.08f * MathF.Sin(MathF.PI * share), 0);
            card.WorldRotation = Quaternion.Slerp(turn, Camera.Turn * Geometry.Turn(180, 0, -12), come);
        }).Ease(Ease.Linear).Then(PutAway);
    }

    protected override void Disabled() => PutAway();

    protected override void Update()
    {
        // One half sine in the first 0.65 s of every 3.6 s: the pulse is 1 at 0.325 s, and from
        // 0.65 s the Min holds it at about 0.
        var pulse = IsOffering ? MathF.Sin(MathF.Min((float)animator.Time % GlintEvery / GlintTime, 1) * MathF.PI) : 0;
        (sealGlint.Active, sealGlint.Scale) = (pulse > 0.1f, new(0.7f + 0.4f * pulse));
        // Forgets a press from before the arm was stretched out, so its release doesn't count.
        if (!IsOffering)
            pressed = null;
        else if (WasClicked())
        {
            // Comes before the callback, so a callback that calls Take again changes nothing.
            Take();
            accepted?.Invoke();
        }
    }

    bool WasClicked()
    {
        foreach (var pointer in App.Input.Pointers)
        {
            if (pointer.WasPressed)
                pressed = pointer;
            if (pressed is not { } down || down.Id != pointer.Id || !pointer.WasReleased && !pointer.WasCancelled)
                continue;
            pressed = null;
            // The limit is 3% of the screen's height but at least 20: 32.4 at a height of 1080.
            var dragged = Vector2.Distance(down.Place, pointer.Place) > MathF.Max(20, 0.03f * Camera.Size.Y);
            return !pointer.WasCancelled && !dragged && IsCardAt(pointer.Place);
        }
        return false;
    }

    bool IsCardAt(Vector2 point)
    {
        var bounds = card.SeenBounds();
        if (!Camera.Sees(bounds) || !CasinoIntroRoute.HasClearSight(Camera.Place, Place, Node))
            return false;
        var (middle, edge) = (Camera.ToScreen(Place), Camera.ToScreen(Place + Camera.Turn.Right() * bounds.Size.Length() / 2));
        // A small or distant card keeps a minimum reach, 45.36 at a height of 1080.
        var reach = MathF.Max(Math.Clamp(0.042f * Camera.Size.Y, 28, 64), MathF.Abs(edge.X - middle.X));
        if (Vector2.Distance(point, new(middle.X, middle.Y)) > reach)
            return false;
        // A control blocks the click unless a shield comes before it in this list.
        foreach (var element in App.Interface.At(point))
        {
            if (element.IsPartOf<Control>())
                return false;
            if (element.Hit == Hit.Shield)
                break;
        }
        return true;
    }
}
