using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The money case. It pays for watching an advert, each time a little more up to a limit.</summary>
public sealed class MoneyRV(RestaurantCashBoxView cashBox, MoneyRewardPopupView card) : InteractableObject
{
    const string saveKey = "MoneyPhysicalRVSaveKey";
    const int startingCount = 50, increaseCount = 10, endLimit = 150;
    const float Shrink = 0.38f; // the model is two metres wide, which is too large

    static int Claims => Game.Store.Get(saveKey, 0, 0, int.MaxValue - 1);
    /// <summary>How much the player gets next time.</summary>
    public static int RewardAmount => (int)Math.Min(startingCount + (long)increaseCount * Claims, endLimit);

    bool IsClaiming => cashBox.IsClaiming;
    public override bool ConditionForFrame => !IsClaiming;
    public override string ActionSprite => "MoneyCase";

    /// <summary>Makes a money case that hovers above this point. People can walk through it.</summary>
    public static Node Make(Vector3 place, MoneyRewardPopupView card)
    {
        var spot = new Node("Money case") { Layer = Layers.Interactable }.At(place);
        var stand = spot.Add(new Node("Stand") { Scale = new(Shrink) });
        var box = stand.Add(Game.App.Assets.Model("money_case").Make());
        spot.Add(new SphereCollider(0.6f) { Centre = new(0, 1.7f, 0), Trigger = true }); // large enough for all its movements
        spot.Add(new MakesWay());
        spot.Add(new MoneyRV(stand.Add(new RestaurantCashBoxView(box)), card) { Framed = box });
        return spot;
    }

    public override void Interact()
    {
        if (!ConditionForFrame)
            return;
        base.Interact();
        card.Show(RewardAmount, Take);
    }

    void Take()
    {
        if (IsClaiming)
            return;
        var before = The.Cash.currencyAmount;
        // This is a single write, so the cash is never saved without the claim.
        using (StationPreferenceBatch.Begin())
        {
            var amount = RewardAmount;
            App.Store.Set(saveKey, Claims + 1);
            The.Cash.IncreaseCurrencyAndSave(amount, "ad_reward", showUI: false);
        }
        The.Hud.cash.Get<CurrencyFlowPresentation>()!
            .PresentBox(before, The.Cash.currencyAmount, CurrencyFlowPresentation.WorldOrigin(cashBox.RewardOrigin));
        cashBox.PlayClaim();
    }
}
