using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets players with empty hands lift a piece by holding the button. It costs the stars that they got for placing it.</summary>
public sealed class TakeFurnitureBack(Furniture furniture) : LongPress(seconds: 2)
{
    const double PauseAfterPlacing = 1;
    const float HintsWithin = 4; // metres, so that the hint doesn't appear at every glance across the shop
    const double HintsAfterPress = 2; // seconds after a click from farther away, which shows that the button has to be held

    /// <summary>Pieces that can't be lifted while something needs them where they are.</summary>
    public static readonly Holds<Node> Held = Game.Holds<Node>();

    double usableAt, pressedAt = double.MinValue;

    public override bool ConditionForFrame => !The.Player.HoldsItem && !furniture.BuiltIn && Clock.Now >= usableAt
        && !Held.On(furniture.Node);
    public override string ActionSprite => "TakeBack";
    public override string HoldHint =>
        Geometry.FlatDistance(Node.WorldPosition, The.Player.Feet) < HintsWithin || Clock.Now < pressedAt + HintsAfterPress
            ? "Hold to move"
            : "";

    // Without this pause, the click that places a piece would start to lift it again.
    protected override void Enabled() => usableAt = Clock.Now + PauseAfterPlacing;

    public override void Interact()
    {
        if (The.Station.rotationActive)
            return;
        base.Interact();
        pressedAt = Clock.Now;
        The.Station.takingBackFurnitureUI.OpenUI(furniture.data.plusStarWhenPlaced);
    }

    public override void ButtonReleased()
    {
        base.ButtonReleased();
        The.Station.takingBackFurnitureUI.CloseUI();
    }

    protected override void Complete() => TakeFurniture();

    public void TakeFurniture()
    {
        The.Stars.DecreaseExp(furniture.data.plusStarWhenPlaced);
        Sounds.furnitureLifted.Play();
        The.Station.objectPlacer.OpenPlacer(furniture, ObjectPlacer.PlacementState.FurnitureAgain);
    }
}
