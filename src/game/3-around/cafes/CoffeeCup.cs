using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A cup of coffee with its saucer. The cup can be lifted off and emptied.</summary>
public sealed class CoffeeCup : Component
{
    public const float Height = 0.115f, Radius = 0.082f;

    static readonly Colour[] glazes = ["#8CCBF2", "#FFBE3D", "#F78FA7", "#22A7A6"];

    public Node Cup { get; private init; } = null!;
    /// <summary>The cup's position when it is on the saucer.</summary>
    public Vector3 Rest { get; private init; }
    public bool IsLifted => Cup.Position != Rest;

    public static CoffeeCup Make(Chance chance)
    {
        var saucer = Game.App.Assets.Model("cafes/coffee_cup").Make();
        var (cup, glaze) = (saucer.Part("Cup"), chance.Pick(glazes));
        foreach (var view in saucer.InChildren<MeshView>())
            (view.Tint, view.CastsShadow) = (glaze, false);
        return saucer.Add(new CoffeeCup { Cup = cup, Rest = cup.Position });
    }

    /// <summary>Moves the cup to the guest's place on the table, with the handle roughly at their right hand.</summary>
    public Tween SetDown(CafeTable table, CafeSeat seat, double seconds, Chance chance)
    {
        Node.PickUpTo(table.Node);
        table.cups.Add(this);
        return Node.HopTo(table.Node.ToLocal(seat.Cup!.Value), Geometry.Turn(seat.Yaw + chance.Between(-25, 25)), 1, 0.1f, seconds);
    }

    public void Drain() => Cup.Part("Coffee").Active = false;
}
