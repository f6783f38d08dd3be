using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A cooler's two panes. Either slides before the other; while people wait in front, one stays open.</summary>
public sealed class CabinetDoorOpener(Node left, Node right) : InteractableObject
{
    const float Shut = 0.6f; // from the middle, in the doors' own measure

    /// <summary>Open, or about to be.</summary>
    public bool isOpen { get; private set; }
    public int customersInLine { get; private set; }

    public override bool ConditionForFrame => !SimulationSceneComponents.Instance!.playerComponents.IsHaveProductBoxInHand;
    public override string ActionSprite => "CoolerDoor";

    protected override void Created()
    {
        // Before the whole front, so that the open side shuts it, too.
        Node.Add(new BoxCollider(new(2.3f, 3.3f, 0.1f)) { Centre = new(0, 2.13f, 0.77f), Trigger = true });
    }

    public override void Interact()
    {
        base.Interact();
        if (isOpen)
            Close(0.5f);
        else
            OpenIfClose(0.5f, SimulationSceneComponents.Instance!.playerComponents.rayController.AimedPoint);
    }

    /// <summary>Opens the side where this point is, unless it is open somewhere already.</summary>
    public void OpenIfClose(float duration, Vector3 point)
    {
        if (isOpen)
            return;
        isOpen = true;
        var leaf = Node.ToLocal(point).X > 0 ? left : right;
        Slide(leaf, leaf == left ? -Shut : Shut, duration);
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
        isOpen = false;
        Slide(left, Shut, duration);
        Slide(right, -Shut, duration);
    }

    void Slide(Node leaf, float x, float duration)
    {
        if (leaf.Position.X == x)
            return;
        leaf.MoveTo(leaf.Position with { X = x }, duration).Ease(Ease.SineInOut);
        App.Sounds.Play("doorSlide", 0.25f, at: leaf.WorldPosition);
    }
}
