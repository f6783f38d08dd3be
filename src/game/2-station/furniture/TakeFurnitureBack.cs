using Tollaven.Engine;

namespace Tollaven;

/// <summary>With empty hands and the button held, the player lifts a piece. That costs the stars which placing it gave.</summary>
public sealed class TakeFurnitureBack(Furniture furniture) : InteractableObject
{
    const float HoldSeconds = 2;
    const double RestsAfterPlacing = 1;
    const float HintsWithin = 4; // not at every glance across the shop
    const double HintsAfterPress = 2; // whoever clicks from further off learns that it wants to be held

    /// <summary>The pieces that somebody needs where they stand.</summary>
    public static readonly Holds<Node> Held = Game.Holds<Node>();

    double usableAt, pressedAt = double.MinValue;
    float? held;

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
        (held, pressedAt) = (0, Clock.Now);
        The.Station.takingBackFurnitureUI.OpenUI(furniture.data.plusStarWhenPlaced);
    }

    public override void ButtonReleased()
    {
        if (held == null)
            return;
        held = null;
        InteractButton.Instance!.Progress = 0;
        The.Station.takingBackFurnitureUI.CloseUI();
    }

    protected override void Update()
    {
        if (held is not { } seconds)
            return;
        held = seconds + Clock.Delta;
        InteractButton.Instance!.Progress = MathF.Min(seconds / HoldSeconds, 1);
        if (!IsFramed)
            ButtonReleased();
        else if (held >= HoldSeconds)
            TakeFurniture();
    }

    public void TakeFurniture()
    {
        ButtonReleased();
        CloseFrame();
        The.Stars.DecreaseExp(furniture.data.plusStarWhenPlaced);
        Sounds.furnitureLifted.Play();
        The.Station.objectPlacer.OpenPlacer(furniture, ObjectPlacer.PlacementState.FurnitureAgain);
    }
}
