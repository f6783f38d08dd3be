using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Moves the player with the move input, and turns their view with the look input.</summary>
public sealed class FirstPersonController(Character body, Node cameraTarget) : Component
{
    public const float MoveSpeed = 8;
    const float SpeedChangeRate = 10;
    const float Gravity = -15;
    const float TerminalVelocity = 53;
    const float LookThreshold = 0.01f;
    const float MostPitch = 90; // degrees up and down
    public const float DegreesPerPixel = 0.12f; // of the captured mouse
    const float DegreesPerSecond = 170; // with a stick pushed all the way

    readonly Holds holds = new();
    float pitch;
    float verticalVelocity;

    public bool freeze => holds.Any;
    /// <summary>True while something else turns the view. The player can still walk.</summary>
    public bool LookInputLocked { get; private set; }
    /// <summary>The stick on a touch screen. While it is pushed, it replaces the keys.</summary>
    public Vector2 stick;

    public float Speed { get; private set; }
    public float Pitch => pitch;

    public bool IsHeldStill => freeze || OnboardingModalScope.AnyModalOpen;

    /// <summary>While held, the player doesn't move, fall or turn.</summary>
    public Hold Freeze() => holds.Take();

    protected override void Update()
    {
        if (IsHeldStill)
            return;
        LookAround(); // first, because pins on the screen need the view that will be drawn in this frame
        verticalVelocity = body.OnGround && verticalVelocity <= 0
            ? -2
            : MathF.Max(verticalVelocity + Gravity * Clock.Delta, -TerminalVelocity);

        var move = stick == default ? App.Input.Move : stick;
        var target = move.LengthSquared() < 1e-10f ? 0 : MoveSpeed;
        var size = Node.Scale.Y; // a smaller player takes smaller steps
        var current = body.Velocity.Flat().Length() / size;
        Speed = MathF.Abs(current - target) > 0.1f
            ? MathF.Round(Geometry.Lerp(current, target * MathF.Min(move.Length(), 1), MathF.Min(Clock.Delta * SpeedChangeRate, 1)), 3)
            : target;

        var way = Node.Right * move.X + Node.Forward * move.Y;
        if (way.LengthSquared() > 1e-10f)
            way = Vector3.Normalize(way);
        body.Move((way * Speed * size + new Vector3(0, verticalVelocity, 0)) * Clock.Delta);
    }

    void LookAround()
    {
        var (mouse, pad) = (App.Input.Look, App.Input.LookStick);
        var turn = mouse.LengthSquared() >= LookThreshold ? mouse * DegreesPerPixel
            : pad.LengthSquared() >= LookThreshold ? pad * DegreesPerSecond * App.Real.Delta
            : default;
        if (LookInputLocked || turn == default)
            return;
        Turn(turn.X, turn.Y);
    }

    public void Turn(float yawBy, float pitchBy)
    {
        SetCameraPitch(pitch + pitchBy);
        Node.Rotation = Geometry.Turn(Node.Rotation.Yaw() + yawBy);
    }

    public void SetLookInputLocked(bool locked) => LookInputLocked = locked;

    public static float ClampPitch(float angle) => Math.Clamp(angle, -MostPitch, MostPitch);

    public void SetCameraPitch(float angle)
    {
        pitch = ClampPitch(angle);
        cameraTarget.Rotation = Geometry.Turn(0, pitch);
    }

    /// <summary>Stops the player and makes them look straight ahead.</summary>
    public void ResetAfterTeleport()
    {
        Speed = verticalVelocity = 0;
        SetCameraPitch(0);
    }
}
