using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The stick on a touch screen. The further its knob is pushed, the faster the player walks. Hidden with other devices.</summary>
public sealed class SimulationMovement : Control
{
    public const string ShownKey = "isJoystickOpen";
    const float Side = 190, Knob = 78;
    const float DeadZone = 0.08f;

    readonly FirstPersonController controller;
    readonly Element face, joystickHandle;

    SimulationMovement(FirstPersonController controller) : base("Stick")
    {
        this.controller = controller;
        Anchor = Anchor.BottomLeft;
        Size = new(Side);
        Offset = new(48, -40);
        Active = false;
        face = Add(new Shape(PaintRing));
        joystickHandle = face.Add(new Shape(PaintKnob) { Anchor = Anchor.Centre, Size = new(Knob) });
    }

    public static void Make(Scene scene, FirstPersonController controller)
    {
        var canvas = scene.Add(new Canvas("Touch") { Reference = StationUITheme.HudSize, Whole = true, Level = CanvasLevels.Stick });
        var stick = canvas.Add(new SimulationMovement(controller));
        canvas.Add(new EachFrame(stick.ShowIfWanted));
    }

    static void PaintRing(Pen pen, Vector2 size)
    {
        pen.Disc(size / 2, size.X / 2, "#06243A5A", "#06243A5A");
        pen.Ring(size / 2, size.X / 2 - 3, 5, "#FFF7E7C8", "#F2D6B1C8");
        foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
        {
            var tip = size / 2 + way * (size.X / 2 - 20);
            var aside = new Vector2(way.Y, way.X) * 11;
            pen.Line([tip - way * 11 + aside, tip, tip - way * 11 - aside], 5, "#FFF7E7C8");
        }
    }

    static void PaintKnob(Pen pen, Vector2 size)
    {
        pen.Disc(size / 2, size.X / 2, "#FFFDF4", "#C58D49");
        pen.Disc(size / 2, size.X / 2 - 5, "#4696B8", "#0D364E");
    }

    protected override void Pressed(Pointer pointer) => Push(pointer.Place);
    protected override void Dragged(Pointer pointer, Vector2 by) => Push(pointer.Place);
    protected override void Released(Pointer pointer, bool over, bool lost) => Push(OnScreen.Centre);

    void Push(Vector2 place)
    {
        var pushed = (FromWindow(place) - new Vector2(Side / 2)) / (Side / 2);
        if (pushed.Length() > 1)
            pushed = Vector2.Normalize(pushed);
        joystickHandle.Offset = pushed * (Side - Knob) / 2;
        var strength = MathF.Max(pushed.Length() - DeadZone, 0) / (1 - DeadZone);
        controller.stick = strength == 0 ? default : Vector2.Normalize(pushed with { Y = -pushed.Y }) * strength;
    }

    void ShowIfWanted()
    {
        var wanted = App.Input.LastDevice == Device.Touch && !controller.IsHeldStill;
        if (Active && !wanted)
            Push(OnScreen.Centre);
        Active = wanted;
        if (wanted)
            face.Active = App.Store.Get(ShownKey, true); // the stick works even if the player has hidden it
    }
}
