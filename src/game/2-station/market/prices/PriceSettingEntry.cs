using Tollaven.Engine;

namespace Tollaven;

/// <summary>A price tag in the world. It always shows the current price, and opens the price panel when the player uses it.</summary>
public abstract class PriceSettingEntry(Label price) : InteractableObject
{
    protected OrderItemData? orderItemData;
    float? shownPrice;

    public override bool ConditionForFrame => orderItemData != null && !The.Player.IsHaveBoxInHand;
    public override string ActionSprite => "PriceTag";
    public override bool AnswersTaps => true;

    protected override void Update() => ChangePrice();

    protected void ChangePrice()
    {
        if (orderItemData == null || orderItemData.unitSalePrice == shownPrice)
            return;
        shownPrice = orderItemData.unitSalePrice;
        price.ShowDollars(orderItemData.unitSalePrice);
    }

    public override void Interact()
    {
        base.Interact();
        The.Prices.Open(orderItemData!);
    }
}
