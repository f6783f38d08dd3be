using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The jar into which served shoppers drop a coin. The player gets all the coins by using it.</summary>
public sealed class CheckoutTipJar : InteractableObject
{
    const string Key = "CheckoutTipJar.Cents";
    const int Levels = 6, CentsPerLevel = 100;
    const float Size = 1.7f;
    const double FlightTime = 0.55;

    static readonly int[] tips = [25, 25, 25, 25, 25, 50, 50, 50, 100, 100];

    public int Cents => App.Store.Get(Key, 0);

    public override bool ConditionForFrame => Cents > 0 && !StationSimulationTime.Clock.Paused;
    public override string ActionSprite => "TipJar";
    public override bool AnswersTaps => true;

    public static CheckoutTipJar Make()
    {
        var jar = Props.Make("tip_jar", Layers.Interactable);
        (jar.Name, jar.Scale) = ("Tip jar", new(Size));
        jar.Add(new BoxCollider(new(0.1564f, 0.1925f, 0.1564f)) { Centre = new(0, 0.0875f, 0), Trigger = true });
        return jar.Add(new CheckoutTipJar());
    }

    protected override void Created() => ShowCoins();

    /// <summary>Adds a tip in the write that books the sale. The coin that flies from the hand is only for show.</summary>
    public void Tip(Vector3 hand)
    {
        App.Store.Set(Key, Cents + App.Random("tips").Pick(tips));
        StationPreferenceBatch.SaveSoon();
        var coin = Node.Add(App.Assets.Model("coin").Make().At(Node.ToLocal(hand)));
        coin.Scale = new(1 / Size);
        coin.HopTo(new(0, 0.12f, 0), Geometry.Turn(0, 170, 80), 1 / Size, 0.4f, FlightTime).Then(() =>
        {
            coin.Destroy();
            ShowCoins();
            Sounds.tipCoin.Play(Node.WorldPosition);
        });
    }

    public override void Interact()
    {
        if (!ConditionForFrame)
            return;
        base.Interact();
        using var _ = StationPreferenceBatch.Begin();
        var cents = Cents;
        App.Store.Set(Key, 0);
        The.Cash.IncreaseCurrencyAndSave(Money.Dollars(cents), "checkout_tip", position: Node.WorldPosition, showInDayStatistics: true);
        StationPreferenceBatch.Save();
        SoundManager.PlayEffect(Sounds.getMoney);
        ShowCoins();
    }

    void ShowCoins()
    {
        for (var level = 0; level < Levels; level++)
            Node.Part($"Coins {level + 1}").Active = Cents > level * CentsPerLevel;
    }
}
