using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The person behind the counter of an open shop, who tidies the goods and greets the player. The figure is only
/// active while the camera can see it.
/// </summary>
public sealed class ShopKeeper(ShopRenovation renovation, string model) : Component
{
    const float SeenWithin = 60, GreetsWithin = 8; // metres
    const double GreetsAgainAfter = 60, GrowTime = 0.3; // seconds
    const float Speed = 1.4f;

    Node? figure;
    double taskEnds, greetsAgainAt;
    bool isOpen, isTidying;

    /// <summary>Puts the keeper behind the counter, now or when the shop opens.</summary>
    public static void Employ(ShopRenovation renovation, string model)
    {
        var place = renovation.Node.Part("Building").Part("Keeper");
        place.Add(new ShopKeeper(renovation, model));
    }

    Chance Chance => App.Random("shop keepers");

    protected override void Created()
    {
        App.Assets.Prepare(model);
        renovation.Changed.Add(Open);
        Open();
    }

    // Not simply IsOpen, which is true as soon as the player has paid. The keeper comes when the new counter is there.
    void Open() => isOpen = renovation.IsOpen;

    protected override void Update()
    {
        var place = Node.WorldPosition;
        var metres = Geometry.FlatDistance(App.Look.Camera.Place, place);
        var isSeen = isOpen && metres < SeenWithin && Townspeople.IsInView(place);
        if (isSeen && figure == null)
            Arrive();
        figure?.Active = isSeen;
        if (isSeen)
            Work(metres < GreetsWithin);
    }

    void Arrive()
    {
        figure = Townspeople.Make(model, Speed, StationGround.Staff, "staff_clips", WorkerAnimation.Motions);
        figure.Add(new WorkerAnimation());
        figure.Get<Walker>()!.On = false; // or the player could push the keeper away from the counter
        Node.Add(figure);
        if (!renovation.Busy)
            return;
        // The player is watching how the shop opens.
        figure.Scale = new(0.01f);
        figure.ScaleTo(Vector3.One, GrowTime).Ease(Ease.BackOut);
    }

    void Work(bool hasVisitor)
    {
        var (now, hands) = (Clock.Now, figure!.Get<WorkerAnimation>()!);
        figure.Get<CustomerAnimation>()!.LooksAt = hasVisitor ? App.Look.Camera.Place : null;
        if (hasVisitor && now >= greetsAgainAt)
        {
            hands.Relax();
            hands.Wave();
            (isTidying, taskEnds) = (false, now + Chance.Between(5, 9));
        }
        if (hasVisitor)
            greetsAgainAt = now + GreetsAgainAfter;
        if (now < taskEnds)
            return;
        isTidying = !isTidying;
        taskEnds = now + (isTidying ? Chance.Between(3, 6) : Chance.Between(6, 14));
        if (isTidying)
            hands.Play("Serve");
        else
            hands.Relax();
    }
}
