using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Finds what the player can click at a counter, where the cursor is free, and what the interact key uses next.</summary>
public sealed class CounterPointer(Element hud) : Component
{
    const float PointerReach = 24; // how far a click may miss a thing, in the HUD's units

    readonly List<InteractableObject> things = [];
    InteractableObject? highlighted;

    public InteractableObject? Next => things.Find(thing => thing.ConditionForFrame);

    public void Offer(InteractableObject thing) => things.Add(thing);

    public void Withdraw(InteractableObject thing)
    {
        if (highlighted == thing)
            Highlight(null);
        things.Remove(thing);
    }

    protected override void Update() => Highlight(ReadPointer() ?? Next);
    protected override void Disabled() => Highlight(null);

    /// <summary>Highlights what a click or the interact key would use.</summary>
    void Highlight(InteractableObject? thing)
    {
        if (highlighted == thing)
            return;
        highlighted.Alive()?.CloseFrame();
        highlighted = thing;
        thing?.OpenFrame();
    }

    /// <summary>Returns what the mouse points at. If a button was pressed, uses it instead.</summary>
    InteractableObject? ReadPointer()
    {
        foreach (var pointer in App.Input.Pointers)
        {
            if (IsOverInterface(pointer.Place) || ThingAt(pointer.Place) is not { } thing)
                continue;
            if (!pointer.WasPressed)
                return thing;
            thing.Interact();
            Vibrations.Soft();
            return null;
        }
        return null;
    }

    bool IsOverInterface(Vector2 place)
    {
        foreach (var element in App.Interface.At(place))
        {
            if (element.Hit == Hit.Shield)
                return true;
        }
        return false;
    }

    /// <summary>The nearest thing at this point. Arms and other customers are never in the way.</summary>
    InteractableObject? ThingAt(Vector2 place)
    {
        var (best, nearest) = ((InteractableObject?)null, float.MaxValue);
        var reach = PointerReach * hud.Canvas!.PixelsPerUnit;
        foreach (var thing in things)
        {
            if (!thing.ConditionForFrame || !App.Look.Camera.ToScreen(thing.Node.SeenBounds()).Grown(reach).Contains(place))
                continue;
            var distance = Vector3.DistanceSquared(thing.Node.WorldPosition, App.Look.Camera.Place);
            if (distance < nearest)
                (best, nearest) = (thing, distance);
        }
        return best;
    }
}
