using Tollaven.Engine;

namespace Tollaven;

/// <summary>The computer by the register. Using it opens the tablet.</summary>
public sealed class OrderComputerEntry(OrderComputerUI tablet) : InteractableObject
{
    const float Reach = 3.5f; // metres; players who look along the counter from farther away mean the register

    public override bool ConditionForFrame => Geometry.FlatDistance(Node.WorldPosition, The.Player.Feet) < Reach;
    public override string ActionSprite => "OrderComputer";
    public override bool AnswersTaps => true;

    public static Node Make(OrderComputerUI tablet)
    {
        var computer = Props.Make("order_computer", Layers.Interactable);
        computer.Add(new OrderComputerEntry(tablet));
        return computer;
    }

    public override void Interact()
    {
        base.Interact();
        tablet.OpenUI();
    }
}
