using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The area behind the HUD, which fills the whole window. While the mouse is captured, a click uses the thing that the player aims at.
/// With a free cursor or a finger, a drag turns the view. A tap uses the thing under it if that has an outline or answers taps.
/// </summary>
public sealed class SimulationRotation(MouseCapture mouse, FirstPersonController controller, TargetLookControl eye, Element handleRect)
    : Component
{
    const float DegreesPerLookZoneHeight = 180;
    const float TouchRotationSpeed = 1.3f;
    const float VerticalDragTolerance = 0.003f; // share of the height that is ignored, because nobody drags exactly sideways
    const float SmoothTime = 0.07f;
    const float Settled = 0.01f; // degrees

    enum Grip { None, Uses, Looks }

    Grip grip;
    int pointerId;
    bool dragged;
    Vector2 pressPlace, dragPlace;
    Vector2 owed, speed; // degrees still to turn: yaw, pitch
    InteractableObject? tapped;

    public bool HasPointerInput => grip == Grip.Looks;
    /// <summary>True while a drag, the captured mouse or a stick turns the view.</summary>
    public bool RotationActive =>
        MathF.Abs(speed.X) > 0.1f || MathF.Abs(speed.Y) > 0.1f || App.Input.Look != default || App.Input.LookStick != default;

    bool IsBlocked => controller.IsHeldStill || controller.LookInputLocked;

    /// <summary>Makes the area. It is below everything else on the screen.</summary>
    public static SimulationRotation Make(Scene scene, SimulationPlayerComponents player)
    {
        var zone = scene.Add(new Canvas("Look zone") { Level = CanvasLevels.LookZone, Hit = Hit.Zone });
        var marker = zone.Add(new IconView("TouchRing") { Size = new(110), Active = false });
        return zone.Add(new SimulationRotation(player.player.Get<MouseCapture>()!, player.controller, player.rayController, marker));
    }

    protected override bool PointerPressed(Pointer pointer)
    {
        if (grip != Grip.None || OnboardingModalScope.AnyModalOpen)
            return false;
        pointerId = pointer.Id;
        pressPlace = pointer.Place;
        dragPlace = pointer.Place;
        dragged = false;
        var isCaptured = pointer.Id == Pointer.Mouse && App.Input.CapturesMouse;
        tapped = isCaptured ? null : eye.TapTargetAt(App.Look.Camera.RayAt(pointer.Place));
        if (isCaptured || tapped is { IsFramed: true })
        {
            grip = Grip.Uses;
            The.InteractButton.Press(pointerId);
            return true;
        }
        Settle();
        grip = Grip.Looks;
        handleRect.Active = pointer.Id != Pointer.Mouse;
        handleRect.PutAt(pointer.Place);
        return true;
    }

    protected override void PointerReleased(Pointer pointer)
    {
        var had = grip;
        EndDrag();
        if (had == Grip.Uses)
            The.InteractButton.Release(pointerId);
        if (had == Grip.None || dragged || pointer.WasCancelled)
            return;
        if (had == Grip.Looks && tapped is { IsDestroyed: false, AnswersTaps: true } &&
            eye.TapTargetAt(App.Look.Camera.RayAt(pointer.Place)) == tapped)
        {
            tapped.Interact();
            Vibrations.Soft();
        }
        // Any click captures the mouse again, even if it used something. In front of a cooler, there is no other place to click.
        if (pointer.Id == Pointer.Mouse)
            mouse.Recapture();
    }

    protected override void Update()
    {
        if (IsBlocked)
        {
            ResetForOnboarding();
            return;
        }
        if (grip == Grip.Looks)
        {
            foreach (var pointer in App.Input.Pointers)
            {
                if (pointer.Id == pointerId)
                    Drag(pointer.Place);
            }
        }
        if (owed == default)
            return;
        var left = new Vector2(
            Geometry.Follow(owed.X, 0, ref speed.X, SmoothTime, App.Real.Delta),
            Geometry.Follow(owed.Y, 0, ref speed.Y, SmoothTime, App.Real.Delta));
        if (left.Length() < Settled)
            (left, speed) = (default, default);
        controller.Turn(owed.X - left.X, owed.Y - left.Y);
        owed = left;
    }

    void Drag(Vector2 place)
    {
        handleRect.PutAt(place);
        var height = App.Size.Y;
        var isFinger = pointerId != Pointer.Mouse;
        if (!dragged && Vector2.Distance(place, pressPlace) < MathF.Max(12, height * (isFinger ? 0.025f : 0.01f)))
            return;
        dragged = true;
        The.Station.rotationActive = true;
        var by = place - dragPlace;
        by.Y = MathF.Sign(by.Y) * MathF.Max(MathF.Abs(by.Y) - height * VerticalDragTolerance, 0);
        dragPlace += by;
        owed += by * (TouchRotationSpeed * DegreesPerLookZoneHeight / height);
        owed.Y = FirstPersonController.ClampPitch(controller.Pitch + owed.Y) - controller.Pitch;
    }

    void EndDrag()
    {
        grip = Grip.None;
        handleRect.Active = false;
        The.Station.rotationActive = false;
    }

    void Settle() => (owed, speed) = (default, default);

    /// <summary>Ends a drag and the movement after it, so that something else can turn the view.</summary>
    public void ResetForOnboarding()
    {
        if (grip == Grip.Looks)
            EndDrag();
        Settle();
    }

    /// <summary>Turns the view in this direction at once.</summary>
    public void ApplyViewRotation(Quaternion orientation)
    {
        Settle();
        var way = orientation.Forward();
        controller.Turn(Geometry.AngleTo(controller.Node.Rotation.Yaw(), way.Yaw()), way.Pitch() - controller.Pitch);
    }

    protected override void Disabled()
    {
        if (grip == Grip.Uses)
            The.InteractButton.Release(pointerId);
        ResetForOnboarding();
    }
}
