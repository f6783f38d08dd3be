using Tollaven.Engine;

namespace Tollaven;

/// <summary>The computer by the register: whoever uses it has the tablet before him.</summary>
public sealed class OrderComputerEntry(OrderComputerUI tablet) : InteractableObject
{
    public override bool ConditionForFrame => true;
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
