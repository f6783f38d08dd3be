using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The space around the car in the bay. A player who looks at it with the right gun in hand can spray.</summary>
public sealed class CarWashSprayZone(CarWash wash) : InteractableObject
{
    const float Around = 0.3f; // metres; the player can't come this close, so the camera is never inside the zone

    readonly BoxCollider zone = new(Vector3.One) { Trigger = true, On = false };
    readonly Outline carOutline = new();
    CarWashCar? fitted;
    bool pressed;

    bool IsSpraying => pressed && IsFramed;

    public override bool ConditionForFrame => CarWashWand.Held is { } gun && wash.Wants(gun);
    public override string ActionSprite => "SprayGun";
    public override string HoldHint => pressed ? "" : "Hold to spray";

    protected override void Created()
    {
        Add(zone);
        Add(carOutline);
    }

    public override void Interact() => pressed = true;
    public override void ButtonReleased() => pressed = false;

    protected override void Update()
    {
        if (fitted != wash.Current)
            Fit(fitted = wash.Current);
        zone.On = ConditionForFrame;
        carOutline.On = IsFramed && fitted is { foam: 0 };
        if (!IsSpraying || CarWashWand.Held is not { } gun || fitted == null)
            return;
        wash.Spray(gun, Clock.Delta);
        // The ring of the button shows the progress too, because the panel above the roof is out of sight from close by.
        The.InteractButton.Progress = !wash.Wants(gun) ? 0 : gun.foam ? fitted.foam : fitted.rinse;
    }

    void Fit(CarWashCar? visit)
    {
        carOutline.Meshes.Clear();
        if (visit == null)
            return;
        carOutline.Meshes.AddRange(visit.Node.Children.Where(part => part.Name == "Door" || CarHull.IsWheel(part)).Append(visit.Node)
            .Select(part => part.Get<MeshView>()!));
        var room = visit.Hull.Bounds.Grown(Around);
        (Node.WorldPosition, Node.WorldRotation, Node.Scale) = (visit.Node.ToWorld(room.Centre), visit.Node.WorldRotation, room.Size);
    }
}
