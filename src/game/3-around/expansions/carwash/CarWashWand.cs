using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A rack with a spray gun, which the player or the washer can take.</summary>
public sealed class CarWashWand(CarWash wash, bool foam, CarWashBoom boom, Vector3 pickupPoint) : HandTool
{
    const double TakeTime = 0.35;
    const float Reach = 15, AimDistance = 6;
    const float SizeInHand = 0.62f;
    // Metres. If the player looks at something closer than this, the gun is scaled down towards the camera. It looks the same, but no
    // longer pokes into things.
    const float FullRoom = 2.2f;

    static readonly Vector3 heldPosition = new(0.28f, -0.24f, 0.8f), restPosition = new(0, 1.76f, -0.42f);
    static readonly Quaternion restTurn = Geometry.Turn(0, 80);

    public readonly bool foam = foam;
    /// <summary>Where the washer stands to take the gun.</summary>
    public readonly Vector3 pickupPoint = pickupPoint;
    public readonly Node wand = Game.App.Assets.Model(foam ? "wash/foam_gun" : "wash/water_gun").Make();
    public CarWashSprayFx spray = null!;
    // Makes the rack easy to aim at. It is wider than what the player sees, so it must not cover a car that they are about to spray.
    readonly BoxCollider area = new(new(0.6f, 2.5f, 1)) { Centre = new(0, 1.25f, -0.2f), Trigger = true };
    Node? holder;
    Tween? flight;
    float room = 1;

    public static CarWashWand? Held => Carried as CarWashWand;

    public bool InUse => holder != null;
    public Vector3 PinPoint => Node.ToWorld(new(0, 2.5f, 0));

    public override bool ConditionForFrame => IsCarried || !InUse;
    public override string ActionSprite => IsCarried ? "NozzleHang" : "SprayGun";

    protected override bool MakesWay => true;
    protected override bool IsTooFar => Vector3.Distance(wand.WorldPosition, boom.Node.WorldPosition) > Reach;
    protected override string TooFar => "Too far from the hose.";

    protected override void Created()
    {
        (wand.Position, wand.Rotation) = (restPosition, restTurn);
        Node.Add(wand);
        Add(area);
        Node.Add(new Node("Aim") { Position = restPosition }).Add(new AimHelp(this, 0.7f, 7));
        boom.Connect(wand.Part("Tail"), foam ? "#F27FA8" : "#2F86E8");
        spray = wash.Node.Add(new Node(foam ? "Foam spray" : "Water spray"))
            .Add(new CarWashSprayFx(foam ? CarWashSprayFx.Foam : CarWashSprayFx.Water, wand.Part("Nozzle")));
        spray.Released.Add(The.Traffic.SaveTraffic);
    }

    public override void Interact()
    {
        base.Interact();
        if (IsCarried)
        {
            PutBack();
            return;
        }
        EnterHand();
        room = 1;
        Go(Player.Node, App.Look.InHands!, heldPosition, Geometry.Facing(Vector3.UnitZ * AimDistance - heldPosition), SizeInHand);
    }

    public void TakeBy(Worker worker) => Go(worker.Node, worker.Hands.Grip, Vector3.Zero, null, 1);

    public override void PutBack()
    {
        LeaveHand();
        if (InUse)
            Go(null, Node, restPosition, restTurn, 1);
    }

    void Go(Node? by, Node parent, Vector3 place, Quaternion? turn, float size)
    {
        holder = by;
        Sounds.nozzle.Play(wand.WorldPosition);
        wand.PickUpTo(parent);
        turn ??= Quaternion.Inverse(parent.WorldRotation) * by!.WorldRotation;
        flight = wand.HopTo(place, turn.Value, size, 0, TakeTime).Ease(Ease.SineInOut).Then(() => flight = null);
    }

    /// <summary>Turns the gun in the washer's hand towards this direction. Call it in every frame.</summary>
    public void Aim(Vector3 direction)
    {
        if (flight == null)
            wand.WorldRotation = Quaternion.Slerp(wand.WorldRotation, Geometry.Facing(direction), Geometry.CatchUp(12, Clock.Delta));
    }

    protected override void LateUpdate()
    {
        if (IsCarried && flight == null)
            AimHeld();
        area.On = !IsCarried || !wash.Wants(this);
        boom.Follow(holder);
        spray.Step();
    }

    /// <summary>Points the gun so that the jet lands where the player looks, and makes it tremble with the pressure.</summary>
    void AimHeld()
    {
        var gaze = The.Player.rayController.Gaze;
        var distance = App.Physics.Ray(gaze, AimDistance, out var hit, CarWashSprayFx.Mask) ? hit.Distance : AimDistance;
        distance = MathF.Max(wash.Current?.Intersect(gaze, distance)?.Distance ?? distance, 0.5f);
        var blend = Geometry.CatchUp(14, wand.Clock.Delta);
        room = Geometry.Lerp(room, MathF.Min(distance / FullRoom, 1), blend);

        var phase = (float)(Clock.Now % 100) * 70;
        var tremble = new Vector3(MathF.Sin(phase) * 0.0015f, MathF.Sin(phase * 1.37f) * 0.0015f, -0.012f) * spray.Pressure;
        (wand.Position, wand.Scale) = ((heldPosition + tremble) * room, new(SizeInHand * room));
        var goal = wand.Parent!.ToLocal(gaze.At(distance) + Vector3.UnitY * spray.Drop(distance - room));
        var barrel = wand.Position + Vector3.UnitY * (0.09f * wand.Scale.Y);
        wand.Rotation = Quaternion.Slerp(wand.Rotation, Geometry.Facing(goal - barrel), blend);
    }
}
