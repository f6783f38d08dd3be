using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using static SDL.SDL3;

namespace Tollaven.Tests;

/// <summary>Plays with a virtual gamepad from the window library. Everything else is the same as with a real one.</summary>
public sealed unsafe class GamepadTests
{
    const int LeftY = 1, RightX = 2, ButtonA = 0;

    static int rumbles;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Rumble(nint _, ushort heavy, ushort light)
    {
        rumbles += heavy + light > 0 ? 1 : 0;
        return true;
    }

    [Fact]
    public void GamepadWalksLooksUsesThingsAndVibratesUntilItIsUnplugged()
    {
        using var visitor = new Visitor(new() { Window = true, Hidden = true }).WaitForStation();
        var description = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = 6,
            nbuttons = 15,
            Rumble = &Rumble,
        };
        var id = SDL_AttachVirtualJoystick(&description);
        var pad = SDL_OpenJoystick(id);
        var player = The.Player.player;
        visitor.Wait(0.2);

        float Pushed(int axis, float share, Func<float> read)
        {
            var before = read();
            SDL_SetJoystickVirtualAxis(pad, axis, (short)(share * short.MaxValue));
            visitor.Wait(0.5);
            SDL_SetJoystickVirtualAxis(pad, axis, 0);
            visitor.Wait(0.5);
            return read() - before;
        }
        var (start, ahead) = (player.WorldPosition, player.Forward);
        float Walked() => System.Numerics.Vector3.Dot(player.WorldPosition - start, ahead);
        Assert.Equal(0, Pushed(LeftY, -0.1f, Walked), 0.01); // a released stick isn't always exactly in the middle
        Assert.InRange(Pushed(LeftY, -0.6f, Walked), 1, 2.5);
        Assert.Equal(85, Geometry.AngleTo(0, Pushed(RightX, 1, () => player.WorldRotation.Yaw())), 4.0);

        var box = ActiveSet<ProductBox>.First()!;
        visitor.WalkTo(box.Node.WorldPosition, 1.9f);
        visitor.Aim(Sight.MiddleOf(box.Node));
        SDL_SetJoystickVirtualButton(pad, ButtonA, true);
        visitor.Wait(1);
        SDL_SetJoystickVirtualButton(pad, ButtonA, false);
        Assert.Same(box, The.Player.playersCurrentProductBoxInHand);
        Assert.True(rumbles > 0);
        Assert.Contains(visitor.Station!.Below(), cap => cap is Element { Name: "Pad A", IsVisible: true });
        Assert.DoesNotContain(visitor.Labels(), label => label.Text == "E");
        visitor.Tap("Pad B");
        Assert.True(visitor.App.Input.CapturesMouse);
        visitor.Tap("P");
        Assert.Contains("VIBRATION", visitor.Texts());
        visitor.Tap("Pad B");
        Assert.Empty(OnboardingModalScope.OpenViews);

        // The system reports this when a window opens and the cursor appears.
        visitor.App.Input.Send(new(DeviceEventKind.PointerMoved) { Place = visitor.App.Size / 2 });
        visitor.Step();
        Assert.Equal(Device.Gamepad, visitor.App.Input.LastDevice);

        rumbles = 0;
        visitor.App.Store.Set(Vibrations.Key, false);
        Vibrations.Heavy();
        SDL_SetJoystickVirtualAxis(pad, LeftY, short.MaxValue);
        visitor.Wait(0.1);
        SDL_DetachVirtualJoystick(id);
        visitor.Wait(0.1);
        Assert.Equal((0, default), (rumbles, visitor.App.Input.Move));
        Assert.Empty(visitor.App.Log.Errors);
    }
}
