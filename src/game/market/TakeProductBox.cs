namespace Tollaven;

/// <summary>A box to pick up. Whoever carries one already swaps; a nozzle has to be hung up first.</summary>
public sealed class TakeProductBox(ProductBox box) : InteractableObject
{
    static SimulationSceneComponents Parts => SimulationSceneComponents.Instance!;

    public override bool ConditionForFrame => Parts.playerComponents.playerScript.gasPomp == null;
    public override string ActionSprite => "BoxPickUp";

    public override void OpenFrame()
    {
        base.OpenFrame();
        Parts.boxInformationUI.OpenUI(box);
    }

    public override void CloseFrame()
    {
        base.CloseFrame();
        Parts.boxInformationUI.CloseUI();
    }

    public override void Interact()
    {
        base.Interact();
        Parts.playerComponents.playersCurrentProductBoxInHand?.PlaceInOtherBoxesPosition(Node.WorldPosition, Node.WorldRotation);
        box.TakenToPlayersHand();
    }
}
