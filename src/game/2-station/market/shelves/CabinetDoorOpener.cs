using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The two sliding doors of a cooler. Only one side is open at a time, and it stays open while customers wait in front.</summary>
public sealed class CabinetDoorOpener(Node left, Node right) : InteractableObject
{
    const float Shut = 0.6f; // local distance of a shut door from the middle
    const float Front = 0.77f;
    const float GapFrom = 0.35f, GapTo = 0.85f; // local distances from the middle between which products pass the open side
    const float HandTime = 1, StockingTime = 0.3f;
    const double StaysOpen = 1.5; // seconds after the last product

    Node? opened;
    Delay? closing;

    /// <summary>True if a side is open or opening.</summary>
    public bool isOpen => opened != null;
    public int customersInLine { get; private set; }

    public override bool ConditionForFrame => !The.Player.IsHaveBoxInHand;
    public override string ActionSprite => "CoolerDoor";

    protected override void Created()
    {
        // The collider covers the whole front, so that the player can shut the cooler by aiming at the open side, too.
        Node.Add(new BoxCollider(new(2.3f, 3.3f, 0.1f)) { Centre = new(0, 2.13f, Front), Trigger = true });
    }

    /// <summary>Shuts the doors at once, because a cooler is carried with its doors shut.</summary>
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

    /// <summary>Opens the side at this point, unless a side is already open.</summary>
    void OpenIfClose(float duration, Vector3 point)
    {
        if (isOpen)
            return;
        opened = Node.ToLocal(point).X > 0 ? left : right;
        Slide(opened, opened == left ? -Shut : Shut, duration);
    }

    /// <summary>Opens the side at this point, and shuts the other one if necessary. Returns false if it was already open.</summary>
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

    /// <summary>
    /// Opens for a product on its way to this point, and shuts a moment after the last one. Returns where the product can pass the glass.
    /// </summary>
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
