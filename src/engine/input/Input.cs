using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

public enum Device { Mouse, Keys, Touch, Gamepad }

/// <summary>The state of mouse, fingers, keys and gamepad: one snapshot per frame.</summary>
public sealed class Input
{
    /// <summary>The names of a gamepad's buttons begin with this.</summary>
    public const string Pad = "Pad ";

    readonly App app;
    readonly Queue<DeviceEvent> waiting = new();
    readonly List<DeviceEvent> events = [];
    readonly List<Pointer> pointers = [];
    readonly HashSet<string> down = [], pressed = [], late = [];
    readonly List<Request> cursorRequests = [], delays = [];
    bool wereDelayed;
    Vector2 moveStick;

    internal Input(App app)
    {
        this.app = app;
        app.FocusChanged.Add(hasFocus => CancelIf(!hasFocus));
        app.PauseChanged.Add(CancelIf);
    }

    // events

    /// <summary>Adds an event to the next snapshot. The window sends what the player does, and tests send the same events.</summary>
    public void Send(DeviceEvent happened) => waiting.Enqueue(happened);

    /// <summary>Presses and releases a key within one frame.</summary>
    public void Press(string key)
    {
        Send(new(DeviceEventKind.KeyPressed) { Key = key });
        Send(new(DeviceEventKind.KeyReleased) { Key = key });
    }

    /// <summary>Releases every key, stick and pointer, for example because another window has come up.</summary>
    public void Cancel()
    {
        down.Clear();
        late.Clear();
        moveStick = LookStick = default;
        foreach (ref var pointer in CollectionsMarshal.AsSpan(pointers))
        {
            if (pointer.IsDown)
                pointer = pointer with { IsDown = false, WasCancelled = true };
        }
        Cancelled?.Invoke();
    }

    void CancelIf(bool isAway)
    {
        if (isAway)
            Cancel();
    }

    internal event Action? Cancelled;

    // pointers and sticks

    public ReadOnlySpan<Pointer> Pointers => CollectionsMarshal.AsSpan(pointers);
    /// <summary>How far the captured mouse turned in this frame, in pixels.</summary>
    public Vector2 Look { get; private set; }
    /// <summary>How far a gamepad's right stick is pushed: x right, y down, at most 1 long.</summary>
    public Vector2 LookStick { get; private set; }
    public Device LastDevice { get; private set; } = Device.Mouse;
    /// <summary>When the player last did anything, in the time of App.Real.</summary>
    public double LastUsed { get; private set; }

    internal Pointer? Mouse => IndexOf(Pointer.Mouse) is >= 0 and var at ? pointers[at] : null;

    int IndexOf(int pointer)
    {
        var at = pointers.Count - 1;
        while (at >= 0 && pointers[at].Id != pointer)
            at--;
        return at;
    }

    /// <summary>Where the player walks: x right, y ahead, at most 1 long.</summary>
    public Vector2 Move
    {
        get
        {
            var way = moveStick + new Vector2(Side("D", "Right") - Side("A", "Left"), Side("W", "Up") - Side("S", "Down"));
            return way.LengthSquared() > 1 ? Vector2.Normalize(way) : way;
        }
    }

    float Side(string key, string other) => down.Contains(key) || down.Contains(other) ? 1 : 0;

    // keys

    /// <summary>The keys for each action. Methods that take the name of an action also take the name of a key.</summary>
    public Dictionary<string, string[]> Keys { get; } = new()
    {
        ["interact"] = ["E", "Return", "Keypad Enter", "Pad A"],
        ["confirm"] = ["Return", "Keypad Enter", "Pad A"],
        ["back"] = ["Escape", "Pad B"],
    };

    /// <param name="action">An action such as "interact", or a key such as "F1" or "MouseRight".</param>
    public bool IsHeld(string action) => Any(action, down);
    public bool WasPressed(string action) => Any(action, pressed);

    bool Any(string action, HashSet<string> keys)
    {
        if (keys.Count == 0)
            return false;
        if (keys.Contains(action))
            return true;
        if (Keys.TryGetValue(action, out var names))
        {
            foreach (var name in names)
            {
                if (keys.Contains(name))
                    return true;
            }
        }
        return false;
    }

    /// <summary>
    /// Returns what is printed on a key of the player's keyboard. For example, "W" is labelled "Z" on a French keyboard. Takes a key or an
    /// action. Texts that ask the player to press a key use this label.
    /// </summary>
    public string KeyName(string action) => (Keys.TryGetValue(action, out var keys) ? keys[0] : action) switch
    {
        "Escape" => "Esc",
        "Return" => "Enter",
        "Backspace" => "Bksp",
        "Delete" => "Del",
        var key => Printed(key),
    };

    /// <summary>Returns the label of a key on the player's keyboard. Set by the window. Without one, the keyboard is American.</summary>
    public Func<string, string> Printed { get; set; } = key => key;

    // the cursor and delayed keys

    /// <summary>A request that lasts until it is disposed.</summary>
    sealed class Request : IDisposable
    {
        readonly List<Request> all;

        public Request(List<Request> all)
        {
            this.all = all;
            all.Add(this);
        }

        public void Dispose() => all.Remove(this);
    }

    /// <summary>Asks for a cursor to point with, until the result is disposed.</summary>
    public IDisposable FreeCursor() => new Request(cursorRequests);

    /// <summary>Without a free cursor, the mouse looks around and points at the middle of the window.</summary>
    public bool CapturesMouse => cursorRequests.Count == 0;

    /// <summary>Holds back all key presses until the result is disposed, so that none is lost on a window that is closing.</summary>
    public IDisposable DelayKeys() => new Request(delays);

    /// <summary>
    /// Set this while the player types. Keys that are pressed within one frame then get a frame each, because a single snapshot doesn't
    /// know their order. At other times, no input may wait: after a slow frame, the view would lag behind the mouse.
    /// </summary>
    public bool KeepsTypingOrder { get; set; }

    // the frame

    /// <summary>This frame's events, for the dispatcher.</summary>
    internal ReadOnlySpan<DeviceEvent> Events => CollectionsMarshal.AsSpan(events);

    internal void ReadEvents()
    {
        events.Clear();
        pressed.Clear();
        Look = default;
        pointers.RemoveAll(static pointer => pointer.Id != Pointer.Mouse && !pointer.IsDown);
        foreach (ref var pointer in CollectionsMarshal.AsSpan(pointers))
            pointer = new(pointer.Id, pointer.Place) { IsDown = pointer.IsDown };
        while (waiting.TryPeek(out var happened) && !(KeepsTypingOrder && pressed.Count > 0 && IsNewKey(happened)))
        {
            waiting.Dequeue();
            events.Add(happened);
            Read(happened);
        }
        // Delayed keys wait one frame longer, until everything that the window had hidden is back.
        var (from, to) = delays.Count > 0 || wereDelayed ? (pressed, late) : (late, pressed);
        wereDelayed = delays.Count > 0;
        to.UnionWith(from);
        from.Clear();
    }

    bool IsNewKey(DeviceEvent happened) => happened.Kind == DeviceEventKind.KeyPressed && !down.Contains(happened.Key);

    void Read(DeviceEvent happened)
    {
        // The system also reports movements of zero length, when the cursor appears or disappears, or when the game moves it.
        var isByPlayer = happened is not { Kind: DeviceEventKind.PointerMoved, PointerId: Pointer.Mouse } || happened.Moved != default;
        if (isByPlayer)
            LastUsed = app.Real.Now;
        switch (happened.Kind)
        {
            case DeviceEventKind.KeyPressed:
                LastDevice = happened.Key.StartsWith(Pad, StringComparison.Ordinal) ? Device.Gamepad : Device.Keys;
                if (app.Interface.Focus.Alive() is not { IsActive: true }) // typing must not make the player walk
                    PressKey(happened.Key);
                break;
            case DeviceEventKind.KeyReleased:
                down.Remove(happened.Key);
                break;
            case DeviceEventKind.SticksMoved:
                moveStick = happened.Place with { Y = -happened.Place.Y };
                LookStick = happened.Moved;
                if (moveStick != default || LookStick != default)
                    LastDevice = Device.Gamepad;
                break;
            case DeviceEventKind.Typed:
                break;
            default:
                if (isByPlayer)
                    LastDevice = happened.PointerId == Pointer.Mouse ? Device.Mouse : Device.Touch;
                if (happened.Button > 1)
                    ReadMouseKey(happened);
                else
                    ReadPointer(happened);
                break;
        }
    }

    void PressKey(string key)
    {
        if (down.Add(key))
            pressed.Add(key);
    }

    void ReadMouseKey(DeviceEvent happened)
    {
        var key = happened.Button == 2 ? "MouseMiddle" : "MouseRight";
        if (happened.Kind == DeviceEventKind.PointerPressed)
            PressKey(key);
        else if (happened.Kind == DeviceEventKind.PointerReleased)
            down.Remove(key);
    }

    void ReadPointer(DeviceEvent happened)
    {
        if (happened is { Kind: DeviceEventKind.PointerMoved, PointerId: Pointer.Mouse } && CapturesMouse)
            Look += happened.Moved;
        var place = PlaceOf(happened);
        var at = IndexOf(happened.PointerId);
        if (at < 0)
        {
            at = pointers.Count;
            pointers.Add(new(happened.PointerId, place));
        }
        var before = pointers[at];
        var now = before with { Place = place, Moved = before.Moved + (place - before.Place) };
        pointers[at] = happened.Kind switch
        {
            DeviceEventKind.PointerPressed => now with { IsDown = true, WasPressed = true },
            DeviceEventKind.PointerReleased => now with { IsDown = false, WasReleased = true },
            DeviceEventKind.PointerCancelled => now with { IsDown = false, WasCancelled = true },
            _ => now,
        };
    }

    internal Vector2 PlaceOf(DeviceEvent happened) =>
        happened.PointerId == Pointer.Mouse && CapturesMouse ? app.Size / 2 : happened.Place;
}
