using System.Numerics;

namespace Tollaven.Engine;

/// <summary>Delivers presses, drags, releases, scrolling and typed text to the control or component that each is meant for.</summary>
sealed class Dispatcher
{
    const float DragBegins = 12; // pixels that the pointer has to move before a press counts as a drag
    const float Sight = 100; // metres from the camera; nothing farther away can be pressed

    readonly App app;
    readonly List<Grip> grips = [];
    Control? pointedAt;

    /// <summary>What a pointer holds: either a control, or a component in the world or on an element.</summary>
    sealed class Grip
    {
        public int Pointer;
        public Control? Control;
        public Component? Component;
        public Vector2 From, Last;
    }

    public Dispatcher(App app)
    {
        this.app = app;
        app.Input.Cancelled += ReleaseAll;
    }

    /// <summary>Delivers this frame's events in the order they happened.</summary>
    public void Deliver()
    {
        if (app.Input.Events.Length > 0)
            app.Interface.LayoutNow(); // elements may have moved since the last picture
        foreach (var happened in app.Input.Events)
        {
            if (happened.Button > 1)
                continue; // the other mouse buttons are keys
            var pointer = new Pointer(happened.PointerId, app.Input.PlaceOf(happened));
            if (happened.Kind is DeviceEventKind.PointerPressed or DeviceEventKind.PointerReleased)
                app.Interface.LayoutNow(); // the click before may have opened a window
            switch (happened.Kind)
            {
                case DeviceEventKind.PointerPressed: Press(pointer); break;
                case DeviceEventKind.PointerMoved: Drag(pointer); break;
                case DeviceEventKind.PointerReleased: Release(pointer, lost: false); break;
                case DeviceEventKind.PointerCancelled: Release(pointer, lost: true); break;
                case DeviceEventKind.Wheel: ScrollAround(Shield(pointer.Place))?.Wheel(happened.Moved); break;
                case DeviceEventKind.Typed: app.Interface.Focus.Alive()?.Typed(happened.Text); break;
                case DeviceEventKind.KeyPressed: app.Interface.Focus.Alive()?.KeyPressed(happened.Key); break;
            }
        }
        PointAt();
    }

    // finding the receiver of a press

    void Press(Pointer pointer)
    {
        Release(pointer, lost: true);
        app.Interface.Focus = null;
        // A shield stops the press even if neither it nor its parents want it.
        if (Shield(pointer.Place) is { } shield)
        {
            Offer(shield, pointer);
            return;
        }
        // The world comes before elements with Hit.Zone. Such a zone may cover the whole screen, and a click must still reach a price tag.
        if (InWorld(pointer.Place, Sight) is { } thing && Offer(thing, pointer))
            return;
        foreach (var zone in app.Interface.At(pointer.Place))
        {
            if (Offer(zone, pointer))
                return;
        }
    }

    /// <summary>The element that stops a pointer here, on the screen or on a canvas in the world with nothing solid in front.</summary>
    Element? Shield(Vector2 place)
    {
        foreach (var element in app.Interface.At(place))
        {
            if (element.Hit == Hit.Shield)
                return element;
        }
        return app.Look.Camera.View != null && app.Interface.InWorldAt(app.Look.Camera.RayAt(place), out var distance) is { } sign
            && distance < Sight && InWorld(place, distance) == null ? sign : null;
    }

    /// <summary>The nearest solid thing at this place of the window.</summary>
    /// <param name="reach">In metres. Things that are further away don't count.</param>
    Node? InWorld(Vector2 place, float reach) =>
        app.Look.Camera.View != null && app.Physics.Ray(app.Look.Camera.RayAt(place), reach, out var hit) ? hit.Node : null;

    /// <summary>Goes up the tree to the first control or component that takes the press. False if none does.</summary>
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
            for (var i = 0; i < node.Components.Count; i++)
            {
                var component = node.Components[i];
                if (!component.IsLive || !Takes(component, pointer))
                    continue;
                grips.Add(new() { Pointer = pointer.Id, Component = component, From = pointer.Place, Last = pointer.Place });
                return true;
            }
        }
        return false;
    }

    bool Takes(Component component, Pointer pointer)
    {
        var takes = true; // a component that fails keeps the press
        Guard(component, "PointerPressed", () => takes = component.PointerPressed(pointer));
        return takes;
    }

    void Guard(Component component, string hook, Action call) =>
        app.Log.Guard($"{component.Node.Path} {component.GetType().Name}.{hook}", call);

    // after the press

    Grip? HeldBy(int pointer)
    {
        foreach (var grip in grips)
        {
            if (grip.Pointer == pointer)
                return grip;
        }
        return null;
    }

    void Drag(Pointer pointer)
    {
        if (HeldBy(pointer.Id) is not { Control: { } control } grip)
            return;
        if (control.GivesWayToScroll && Vector2.Distance(pointer.Place, grip.From) > DragBegins
            && ScrollAround(control.Parent) is { } scroll)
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

    void Release(Pointer pointer, bool lost)
    {
        if (HeldBy(pointer.Id) is not { } grip)
            return;
        grips.Remove(grip);
        grip.Control?.Release(pointer, IsOver(pointer, grip.Control), lost || !grip.Control.IsActive);
        if (grip.Component.Alive() is { } component)
            Guard(component, "PointerReleased", () => component.PointerReleased(pointer with { WasCancelled = lost }));
    }

    void ReleaseAll()
    {
        while (grips.Count > 0)
            Release(new(grips[^1].Pointer, grips[^1].Last), lost: true);
    }

    bool IsOver(Pointer pointer, Control control) => Shield(pointer.Place)?.IsPartOf(control) ?? false;

    static Scroll? ScrollAround(Node? node)
    {
        for (; node != null; node = node.Parent)
        {
            if (node is Scroll { CanMove: true } scroll)
                return scroll;
        }
        return null;
    }

    /// <summary>Tells the control under the free cursor that the mouse is over it.</summary>
    void PointAt()
    {
        Control? now = null;
        if (!app.Input.CapturesMouse && app.Input.Mouse is { } mouse)
        {
            for (Node? node = Shield(mouse.Place); node != null && now == null; node = node.Parent)
                now = node as Control;
        }
        if (now == pointedAt)
            return;
        pointedAt?.IsPointedAt = false;
        pointedAt = now;
        now?.IsPointedAt = true;
    }
}
