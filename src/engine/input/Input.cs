using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

public enum Device { Mouse, Keys, Touch, Gamepad }

/// <summary>What the player does, whatever he does it with: one snapshot a frame.</summary>
public sealed class Input
{
    /// <summary>What the names of a gamepad's keys begin with.</summary>
    public const string Pad = "Pad ";
    const float DragBegins = 12; // pixels a press may tremble before it counts as a drag

    readonly App app;
    readonly Queue<DeviceEvent> waiting = new();
    readonly List<DeviceEvent> today = [];
    readonly List<Pointer> pointers = [];
    readonly List<Grip> grips = [];
    readonly HashSet<string> down = [], pressed = [], late = [];
    readonly List<CursorWish> wishes = [];
    int delays;
    bool wereDelayed;
    Vector2 moveStick;

    internal Input(App app)
    {
        this.app = app;
        app.FocusChanged.Add(focus => CancelUnless(focus));
        app.PauseChanged.Add(paused => CancelUnless(!paused));
    }

    /// <summary>Who holds what: a control of the interface, or a component in the world or on an element.</summary>
    sealed class Grip
    {
        public int Pointer;
        public Control? Control;
        public Component? Component;
        public Vector2 From, Last;
    }

    /// <summary>Counts from the next frame on. The window sends what the player does; a test sends the same.</summary>
    public void Send(DeviceEvent happened) => waiting.Enqueue(happened);

    // the snapshot

    public ReadOnlySpan<Pointer> Pointers => CollectionsMarshal.AsSpan(pointers);
    /// <summary>How far the captured mouse turned in this frame, in pixels.</summary>
    public Vector2 Look { get; private set; }
    /// <summary>How far a gamepad's right stick is pushed: x right, y down, at most 1 long.</summary>
    public Vector2 LookStick { get; private set; }
    public Device LastDevice { get; private set; } = Device.Mouse;
    /// <summary>When the player last did anything, by the clock that never stops.</summary>
    public double LastUsed { get; private set; }

    /// <summary>Which keys do what. Names of keys work wherever names of actions do.</summary>
    public Dictionary<string, string[]> Keys { get; } = new()
    {
        ["interact"] = ["E", "Return", "Keypad Enter", "Pad A"],
        ["confirm"] = ["Return", "Keypad Enter", "Pad A"],
        ["back"] = ["Escape", "Pad B"],
    };

    /// <summary>
    /// What the player's own keyboard prints on the key for an action, or for a key by its place: "W" is "Z" on a French one. Whoever
    /// tells him to press a key asks here.
    /// </summary>
    public string KeyName(string action) => (Keys.TryGetValue(action, out var keys) ? keys[0] : action) switch
    {
        "Escape" => "Esc",
        "Return" => "Enter",
        "Backspace" => "Bksp",
        "Delete" => "Del",
        var key => Printed(key),
    };

    /// <summary>What stands on the key at this place. The window knows the player's keyboard; without one it is American.</summary>
    public Func<string, string> Printed { get; set; } = key => key;

    /// <summary>An action such as "interact", or a key such as "F1" or "MouseRight".</summary>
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

    // the cursor

    sealed class CursorWish(Input input, bool free) : IDisposable
    {
        public bool Free => free;
        public void Dispose() => input.wishes.Remove(this);
    }

    /// <summary>Asks for a cursor to point with, until the answer is disposed. The last one who asked decides.</summary>
    public IDisposable FreeCursor(bool free = true)
    {
        var wish = new CursorWish(this, free);
        wishes.Add(wish);
        return wish;
    }

    /// <summary>Nobody wants a cursor: the mouse looks around and points at the middle of the window.</summary>
    public bool CapturesMouse => wishes.Count == 0 || !wishes[^1].Free;

    // keys that come too early

    sealed class Delay(Input input) : IDisposable
    {
        bool isOver;

        public void Dispose()
        {
            if (isOver)
                return;
            isOver = true;
            input.delays--;
        }
    }

    /// <summary>Keys pressed until the answer is disposed count only then, so that none is lost on what is about to go.</summary>
    public IDisposable DelayKeys()
    {
        delays++;
        return new Delay(this);
    }

    // as if the player did it

    /// <summary>Pressed and let go within one frame.</summary>
    public void Press(string action)
    {
        Send(new(DeviceEventKind.KeyPressed) { Key = action });
        Send(new(DeviceEventKind.KeyReleased) { Key = action });
    }

    public void Tap(Vector2 place)
    {
        Send(new(DeviceEventKind.PointerPressed) { PointerId = 0, Place = place });
        Send(new(DeviceEventKind.PointerReleased) { PointerId = 0, Place = place });
    }

    // the frame

    internal void ReadEvents()
    {
        today.Clear();
        pressed.Clear();
        Look = default;
        for (var i = pointers.Count - 1; i >= 0; i--)
        {
            var pointer = pointers[i];
            if (pointer.Id != Pointer.Mouse && !pointer.IsDown)
                pointers.RemoveAt(i);
            else
                pointers[i] = new(pointer.Id, pointer.Place) { IsDown = pointer.IsDown };
        }
        while (waiting.TryDequeue(out var happened))
            Note(happened);
        // For a frame longer, in which all that had made way comes back.
        var (from, to) = delays > 0 || wereDelayed ? (pressed, late) : (late, pressed);
        wereDelayed = delays > 0;
        to.UnionWith(from);
        from.Clear();
    }

    void Note(DeviceEvent happened)
    {
        today.Add(happened);
        // The cursor came or went, or was put somewhere: all that the system reports of it as a movement of nothing.
        var isNobody = happened is { Kind: DeviceEventKind.PointerMoved, PointerId: Pointer.Mouse } && happened.Moved == default;
        if (!isNobody)
            LastUsed = app.Real.Now;
        switch (happened.Kind)
        {
            case DeviceEventKind.KeyPressed:
                LastDevice = happened.Key.StartsWith(Pad, StringComparison.Ordinal) ? Device.Gamepad : Device.Keys;
                if (app.Interface.Focus.Alive() is { IsActive: true })
                    return; // letters being written do not walk the player away
                if (down.Add(happened.Key))
                    pressed.Add(happened.Key);
                return;
            case DeviceEventKind.KeyReleased:
                down.Remove(happened.Key);
                return;
            case DeviceEventKind.SticksMoved:
                moveStick = happened.Place with { Y = -happened.Place.Y };
                LookStick = happened.Moved;
                if (moveStick != default || LookStick != default)
                    LastDevice = Device.Gamepad;
                return;
            case DeviceEventKind.Typed:
                return;
        }

        var isMouse = happened.PointerId == Pointer.Mouse;
        if (!isNobody)
            LastDevice = isMouse ? Device.Mouse : Device.Touch;
        if (isMouse && CapturesMouse && happened.Kind == DeviceEventKind.PointerMoved)
            Look += happened.Moved;
        if (happened.Button > 1)
        {
            var name = happened.Button == 2 ? "MouseMiddle" : "MouseRight";
            if (happened.Kind == DeviceEventKind.PointerPressed && down.Add(name))
                pressed.Add(name);
            else if (happened.Kind == DeviceEventKind.PointerReleased)
                down.Remove(name);
            return;
        }
        var at = pointers.Count - 1;
        while (at >= 0 && pointers[at].Id != happened.PointerId)
            at--;
        var before = at < 0 ? new(happened.PointerId, PlaceOf(happened)) : pointers[at];
        var now = before with { Place = PlaceOf(happened), Moved = before.Moved + (PlaceOf(happened) - before.Place) };
        now = happened.Kind switch
        {
            DeviceEventKind.PointerPressed => now with { IsDown = true, WasPressed = true },
            DeviceEventKind.PointerReleased => now with { IsDown = false, WasReleased = true },
            DeviceEventKind.PointerCancelled => now with { IsDown = false, WasCancelled = true },
            _ => now,
        };
        if (at < 0)
            pointers.Add(now);
        else
            pointers[at] = now;
    }

    Vector2 PlaceOf(DeviceEvent happened) =>
        happened.PointerId == Pointer.Mouse && CapturesMouse ? app.Size / 2 : happened.Place;

    /// <summary>The nearest solid thing under a place of the window, not further than so many metres. Physics answers it.</summary>
    public Func<Vector2, float, Node?>? InWorld { get; set; }
    const float Sight = 100;

    /// <summary>Hands presses, drags and releases to whom they are meant for, in the order they happened.</summary>
    internal void Deliver()
    {
        if (today.Count > 0)
            app.Interface.LayoutNow(); // whatever moved since the last picture is met where it is now
        foreach (var happened in today)
        {
            if (happened.Button > 1)
                continue;
            var pointer = new Pointer(happened.PointerId, PlaceOf(happened));
            if (happened.Kind is DeviceEventKind.PointerPressed or DeviceEventKind.PointerReleased)
                app.Interface.LayoutNow(); // the click before may have opened a window
            switch (happened.Kind)
            {
                case DeviceEventKind.PointerPressed: Press(pointer); break;
                case DeviceEventKind.PointerMoved: Drag(pointer); break;
                case DeviceEventKind.PointerReleased: Release(pointer, lost: false); break;
                case DeviceEventKind.PointerCancelled: Release(pointer, lost: true); break;
                case DeviceEventKind.Wheel: Wheel(pointer, happened.Moved); break;
                case DeviceEventKind.Typed: app.Interface.Focus.Alive()?.Typed(happened.Text); break;
                case DeviceEventKind.KeyPressed: app.Interface.Focus.Alive()?.KeyPressed(happened.Key); break;
            }
        }
        PointAt();
    }

    void Press(Pointer pointer)
    {
        Release(pointer, lost: true);
        app.Interface.Focus = null;
        // A shield stops the press even when nobody behind it in the tree wants it.
        if (Shield(pointer.Place) is { } shield)
        {
            Offer(shield, pointer);
            return;
        }
        // A zone covers the whole screen, and a direct click on a price tag must still win.
        if (InWorld?.Invoke(pointer.Place, Sight) is { } thing && Offer(thing, pointer))
            return;
        foreach (var element in app.Interface.At(pointer.Place))
        {
            if (Offer(element, pointer))
                return;
        }
    }

    /// <summary>What a pointer can't get past here: on the screen, or on a canvas in the world with nothing solid before it.</summary>
    Element? Shield(Vector2 place)
    {
        foreach (var element in app.Interface.At(place))
        {
            if (element.Hit == Hit.Shield)
                return element;
        }
        return app.Look.Camera.View != null && app.Interface.InWorldAt(app.Look.Camera.RayAt(place), out var distance) is { } sign &&
            distance < Sight && InWorld?.Invoke(place, distance) == null ? sign : null;
    }

    /// <summary>Goes up the tree to the first one who takes it.</summary>
    bool Offer(Node? node, Pointer pointer)
    {
        for (; node != null; node = node.Parent)
        {
            if (node is Control control)
            {
                if (!control.CanBeUsed)
                    return true;
                if (control.TakesFocus)
                    app.Interface.Focus = control;
                grips.Add(new() { Pointer = pointer.Id, Control = control, From = pointer.Place, Last = pointer.Place });
                control.Press(pointer);
                return true;
            }
            var components = node.Components;
            for (var i = 0; i < components.Count; i++)
            {
                var component = components[i];
                if (!component.IsLive || !Took(component, pointer))
                    continue;
                grips.Add(new() { Pointer = pointer.Id, Component = component, From = pointer.Place, Last = pointer.Place });
                return true;
            }
        }
        return false;
    }

    bool Took(Component component, Pointer pointer)
    {
        try
        {
            return component.PointerPressed(pointer);
        }
        catch (Exception problem)
        {
            app.Log.Error($"{component.Node.Path} {component.GetType().Name}.PointerPressed", problem);
            return true;
        }
    }

    void Drag(Pointer pointer)
    {
        if (Held(pointer.Id) is not { Control: { } control } grip)
            return;
        if (control.GivesWayToScroll && Vector2.Distance(pointer.Place, grip.From) > DragBegins && ScrollAround(control) is { } scroll)
        {
            control.Release(pointer, over: false, lost: true);
            grip.Control = control = scroll;
            scroll.Press(new(pointer.Id, grip.Last));
        }
        var by = pointer.Place - grip.Last;
        grip.Last = pointer.Place;
        if (by != default)
            control.Drag(pointer, by, IsOver(pointer, control));
    }

    bool IsOver(Pointer pointer, Control control) => Shield(pointer.Place)?.IsPartOf(control) ?? false;

    static Scroll? ScrollAround(Control control)
    {
        for (var node = control.Parent; node != null; node = node.Parent)
        {
            if (node is Scroll { CanMove: true } scroll)
                return scroll;
        }
        return null;
    }

    Grip? Held(int pointer)
    {
        foreach (var grip in grips)
        {
            if (grip.Pointer == pointer)
                return grip;
        }
        return null;
    }

    void Release(Pointer pointer, bool lost)
    {
        if (Held(pointer.Id) is not { } grip)
            return;
        grips.Remove(grip);
        grip.Control?.Release(pointer, IsOver(pointer, grip.Control), lost || !grip.Control.IsActive);
        if (grip.Component is not { IsDestroyed: false } component)
            return;
        try
        {
            component.PointerReleased(pointer with { WasCancelled = lost });
        }
        catch (Exception problem)
        {
            app.Log.Error($"{component.Node.Path} {component.GetType().Name}.PointerReleased", problem);
        }
    }

    void Wheel(Pointer pointer, Vector2 by)
    {
        for (Node? node = Shield(pointer.Place); node != null; node = node.Parent)
        {
            if (node is not Scroll { CanMove: true } scroll)
                continue;
            scroll.Wheel(by);
            return;
        }
    }

    Control? pointedAt;

    void PointAt()
    {
        Control? now = null;
        if (!CapturesMouse && Mouse is { } mouse)
        {
            for (Node? node = Shield(mouse.Place); node != null && now == null; node = node.Parent)
                now = node as Control;
        }
        if (now == pointedAt)
            return;
        if (pointedAt != null)
            pointedAt.IsPointedAt = false;
        pointedAt = now;
        if (now != null)
            now.IsPointedAt = true;
    }

    Pointer? Mouse
    {
        get
        {
            foreach (var pointer in pointers)
            {
                if (pointer.Id == Pointer.Mouse)
                    return pointer;
            }
            return null;
        }
    }

    void CancelUnless(bool attending)
    {
        if (!attending)
            Cancel();
    }

    /// <summary>Lets go of everything, as when another window comes up.</summary>
    public void Cancel()
    {
        down.Clear();
        late.Clear();
        moveStick = LookStick = default;
        for (var i = 0; i < pointers.Count; i++)
        {
            if (pointers[i].IsDown)
                pointers[i] = pointers[i] with { IsDown = false, WasCancelled = true };
        }
        while (grips.Count > 0)
            Release(new(grips[^1].Pointer, grips[^1].Last), lost: true);
    }
}
