using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Tollaven.Engine;

/// <summary>The connected gamepads. Their buttons are reported as keys, named by position: "Pad A" is the lower button.</summary>
public sealed unsafe class Gamepads : IDisposable
{
    const float DeadZone = 0.18f; // a released stick never returns exactly to its centre

    SDL_JoystickID lastUsed;

    internal Gamepads(bool alsoWithoutFocus)
    {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, alsoWithoutFocus ? "1"u8 : "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            Log.Here.Warning($"No gamepad can be used: {SDL_GetError()}");
    }

    /// <summary>True if one of the gamepads can rumble.</summary>
    public bool CanRumble
    {
        get
        {
            using var pads = SDL_GetGamepads();
            for (var i = 0; i < pads?.Count; i++)
            {
                var abilities = SDL_GetGamepadProperties(SDL_GetGamepadFromID(pads[i]));
                if (SDL_GetBooleanProperty(abilities, SDL_PROP_GAMEPAD_CAP_RUMBLE_BOOLEAN, false))
                    return true;
            }
            return false;
        }
    }

    /// <summary>Rumbles the gamepad that was used last. The strengths of its heavy and its light motor go from 0 to 1.</summary>
    public void Rumble(float heavy, float light, double seconds)
    {
        if (lastUsed != 0)
        {
            SDL_RumbleGamepad(SDL_GetGamepadFromID(lastUsed), (ushort)(heavy * ushort.MaxValue), (ushort)(light * ushort.MaxValue),
                (uint)(seconds * 1000));
        }
    }

    internal void Read(in SDL_Event news, Input input)
    {
        switch (news.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                SDL_OpenGamepad(news.gdevice.which);
                break;
            // Its buttons need nothing here, because SDL has reported them as released just before.
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                SDL_CloseGamepad(SDL_GetGamepadFromID(news.gdevice.which));
                input.Send(new(DeviceEventKind.SticksMoved));
                lastUsed = 0;
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                lastUsed = news.gbutton.which;
                if (Name(news.gbutton.Button) is { } key)
                    input.Send(new(news.gbutton.down ? DeviceEventKind.KeyPressed : DeviceEventKind.KeyReleased) { Key = key });
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                var pad = SDL_GetGamepadFromID(lastUsed = news.gaxis.which);
                input.Send(new(DeviceEventKind.SticksMoved)
                {
                    Place = Stick(pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY),
                    Moved = Stick(pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY),
                });
                break;
        }
    }

    static string? Name(SDL_GamepadButton button) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => Input.Pad + "A",
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => Input.Pad + "B",
        _ => null,
    };

    static Vector2 Stick(SDL_Gamepad* pad, SDL_GamepadAxis across, SDL_GamepadAxis down)
    {
        var pushed = new Vector2(SDL_GetGamepadAxis(pad, across), SDL_GetGamepadAxis(pad, down)) / short.MaxValue;
        var strength = MathF.Min((pushed.Length() - DeadZone) / (1 - DeadZone), 1);
        return strength > 0 ? Vector2.Normalize(pushed) * strength : default;
    }

    public void Dispose() => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
}
