using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A cup of coffee or a pastry on its saucer. The guest lifts it and finishes it.</summary>
public sealed class Treat : Component
{
    static readonly Colour[] glazes = ["#8CCBF2", "#FFBE3D", "#F78FA7", "#22A7A6"];

    /// <summary>The part that the guest lifts.</summary>
    public Node Held { get; private init; } = null!;
    /// <summary>The position of <see cref="Held"/> when it is on the saucer.</summary>
    public Vector3 Rest { get; private init; }
    /// <summary>Where the guest's mouth and right hand touch <see cref="Held"/>, relative to it.</summary>
    public Vector3 Lips { get; private init; }
    /// <inheritdoc cref="Lips"/>
    public Vector3 Grip { get; private init; }
    public bool IsLifted => Held.Position != Rest;
    /// <summary>True for a cup. Nobody hears a pastry that is put down.</summary>
    public bool Clinks => Held.Get<MeshView>() != null;

    public static Treat Make(string model, Chance chance)
    {
        var saucer = Game.App.Assets.Model(model).Make();
        var (held, glaze) = (saucer.Part("Held"), chance.Pick(glazes));
        foreach (var view in saucer.InChildren<MeshView>())
            (view.Tint, view.CastsShadow) = (glaze, false);
        return saucer.Add(new Treat
        {
            Held = held,
            Rest = held.Position,
            Lips = held.Part("Lips").Position,
            Grip = held.Part("Grip").Position,
        });
    }

    /// <summary>Moves the treat to the guest's place on the table, with a cup's handle roughly at their right hand.</summary>
    public Tween SetDown(CafeTable table, CafeSeat seat, double seconds, Chance chance)
    {
        Node.PickUpTo(table.Node);
        table.treats.Add(this);
        return Node.HopTo(table.Node.ToLocal(seat.Cup!.Value), Geometry.Turn(seat.Yaw + chance.Between(-25, 25)), 1, 0.1f, seconds);
    }

    /// <summary>Leaves only the crockery.</summary>
    public void Finish() => Held.Part("Portion").Active = false;
}
