using Tollaven.Engine;

namespace Tollaven;

/// <summary>With empty hands and the button held, the player lifts a piece. That costs the stars which placing it gave.</summary>
public sealed class TakeFurnitureBack(Furniture furniture) : LongPress(seconds: 2)
{
    const double RestsAfterPlacing = 1;
    const float HintsWithin = 4; // not at every glance across the shop
    const double HintsAfterPress = 2; // whoever clicks from further off learns that it wants to be held

    /// <summary>The pieces that somebody needs where they stand.</summary>
    public static readonly Holds<Node> Held = Game.Holds<Node>();

    double usableAt, pressedAt = double.MinValue;

    public override bool ConditionForFrame => !The.Player.HoldsItem && !furniture.BuiltIn && Clock.Now >= usableAt
        && !Held.On(furniture.Node);
    public override string ActionSprite => "TakeBack";
    public override string HoldHint =>
        Geometry.FlatDistance(Node.WorldPosition, The.Player.Feet) < HintsWithin || Clock.Now < pressedAt + HintsAfterPress
            ? "Hold to move"
            : "";

    // The click that placed it must not begin to lift it.
    protected override void Enabled() => usableAt = Clock.Now + RestsAfterPlacing;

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
