using Tollaven.Engine;

namespace Tollaven;

/// <summary>A price that hangs in the world and follows the player's decisions. A look at it and a press opens the price panel.</summary>
public abstract class PriceSettingEntry(Label price) : InteractableObject
{
    protected OrderItemData? orderItemData;

    public override bool ConditionForFrame => orderItemData != null && !The.Player.IsHaveBoxInHand;
    public override string ActionSprite => "PriceTag";
    public override bool AnswersTaps => true;

    protected override void Update() => ChangePrice();

    protected void ChangePrice()
    {
        if (orderItemData != null)
            price.ShowDollars(orderItemData.unitSalePrice);
    }

    public override void Interact()
    {
        base.Interact();
        The.Prices.Open(orderItemData!);
    }
}
