namespace Tollaven;

/// <summary>
/// Lets the player pick up a box. If they already carry one of the same size, the two boxes swap places. Nothing can be picked up while
/// the player holds a nozzle or another tool.
/// </summary>
public sealed class TakeBox(DeliveredBox box) : InteractableObject
{
    public override bool ConditionForFrame => true;
    public override string? FreeHandsHint => HandTool.Carried?.PutBackFirst;
    public override string ActionSprite => "BoxPickUp";

    public override void OpenFrame()
    {
        base.OpenFrame();
        The.Station.boxInformationUI.OpenUI(box);
    }

    public override void CloseFrame()
    {
        base.CloseFrame();
        The.Station.boxInformationUI.CloseUI();
    }

    public override void Interact()
    {
        base.Interact();
        if (The.Player.BoxInHand is { } carried && carried.Size == box.Size)
            carried.PlaceInOtherBoxesPosition(Node.WorldPosition, Node.WorldRotation);
        else
            The.Player.BoxInHand?.LeaveBox();
        box.TakenToPlayersHand();
    }
}
