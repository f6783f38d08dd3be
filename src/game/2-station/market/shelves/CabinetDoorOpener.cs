using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A cooler's two panes. Either slides before the other; while people wait in front, one stays open.</summary>
public sealed class CabinetDoorOpener(Node left, Node right) : InteractableObject
{
    const float Shut = 0.6f; // from the middle, in the doors' own measure
    const float Front = 0.77f;
    const float GapFrom = 0.35f, GapTo = 0.85f; // where a product passes the open side
    const float HandTime = 1, StockingTime = 0.3f;
    const double StaysOpen = 1.5; // after the last product

    Node? opened;
    Delay? closing;

    /// <summary>Open, or about to be.</summary>
    public bool isOpen => opened != null;
    public int customersInLine { get; private set; }

    public override bool ConditionForFrame => !The.Player.IsHaveBoxInHand;
    public override string ActionSprite => "CoolerDoor";

    protected override void Created()
    {
        // Before the whole front, so that the open side shuts it, too.
        Node.Add(new BoxCollider(new(2.3f, 3.3f, 0.1f)) { Centre = new(0, 2.13f, Front), Trigger = true });
    }

    /// <summary>A cooler is carried with its doors shut.</summary>
    protected override void Disabled()
    {
        if (Scene.IsClosing)
            return;
        opened = null;
        left.MoveTo(left.Position with { X = Shut }, 0).Finish();
        right.MoveTo(right.Position with { X = -Shut }, 0).Finish();
    }

    public override void Interact()
    {
        base.Interact();
        if (isOpen)
            Close(HandTime);
        else
            OpenIfClose(HandTime, The.Player.rayController.AimedPoint);
    }

    /// <summary>Opens the side where this point is, unless it is open somewhere already.</summary>
    void OpenIfClose(float duration, Vector3 point)
    {
        if (isOpen)
            return;
        opened = Node.ToLocal(point).X > 0 ? left : right;
        Slide(opened, opened == left ? -Shut : Shut, duration);
    }

    /// <summary>Clears the way for a hand to this point, changing sides if need be. False when it was clear already.</summary>
    public bool OpenFor(float duration, Vector3 point)
    {
        if (opened == (Node.ToLocal(point).X > 0 ? left : right))
            return false;
        if (opened != null)
            Slide(opened, opened == left ? Shut : -Shut, duration);
        opened = null;
        OpenIfClose(duration, point);
        return true;
    }

    /// <summary>Opens for a product on its way to this point, and shuts after the last. Tells where it gets past the glass.</summary>
    public Vector3 LetIn(Vector3 point)
    {
        OpenIfClose(StockingTime, point);
        (closing ??= new(Node)).Set(StaysOpen, () => CloseIfOpen(HandTime));
        var (place, side) = (Node.ToLocal(point), opened == left ? 1 : -1);
        return Node.ToWorld(new(side * Math.Clamp(side * place.X, GapFrom, GapTo), place.Y, MathF.Max(place.Z, Front)));
    }

    public void CloseIfOpen(float duration)
    {
        if (isOpen && customersInLine == 0)
            Close(duration);
    }

    public void AddCustomerInLine() => customersInLine++;

    public void RemoveCustomerInLine(float closeDuration)
    {
        customersInLine = Math.Max(0, customersInLine - 1);
        CloseIfOpen(closeDuration);
    }

    void Close(float duration)
    {
        opened = null;
        closing?.Cancel();
        Slide(left, Shut, duration);
        Slide(right, -Shut, duration);
    }

    void Slide(Node leaf, float x, float duration)
    {
        if (leaf.Position.X == x)
            return;
        leaf.MoveTo(leaf.Position with { X = x }, duration).Ease(Ease.CubicOut);
        Sounds.coolerDoor.Play(leaf.WorldPosition);
    }
}
