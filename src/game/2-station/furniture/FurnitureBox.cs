using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The crate of a new piece of furniture. The player keeps it, also in the saved game, until the piece is placed.</summary>
public sealed class FurnitureBox : DeliveredBox
{
    static readonly Vector3 size = new(1.2f, 1.03f, 0.9f);
    static readonly HandPose inHand = new(new(0, -0.245f, 0.48f), Geometry.Turn(0, -10), 0.125f);
    static readonly Mesh label = MakeLabel();

    readonly Node crate;

    FurnitureBox(OrderItemData data, Node node, Node crate) : base(data, node, size) => this.crate = crate;

    public Furnitures.FurnitureTypes furnitureType => data.furnitureType!.Value;
    public override int Count => 1;

    protected override HandPose InHand => inHand;

    public static new FurnitureBox Make(OrderItemData data)
    {
        var node = new Node($"Box of {data.itemName}");
        var crate = node.Add(Game.App.Assets.Model("furniture_box").Make());
        crate.Part("Shadow").PutInto(node);
        var print = Material.Solid with { Picture = Game.App.Assets.Picture(data.picture) };
        foreach (var plate in crate.Children.Where(part => part.Name == "Label"))
            plate.Add(new Node("Picture")).Add(new MeshView(label, print) { CastsShadow = false });
        return new(data, node, crate);
    }

    static Mesh MakeLabel()
    {
        const float Half = 0.24f, Before = 0.02f;
        var builder = new MeshBuilder("Label");
        builder.Face(new(Half, Half, Before), new(-Half, Half, Before), new(-Half, -Half, Before), new(Half, -Half, Before));
        return builder.Build();
    }

    protected override void Enabled()
    {
        base.Enabled();
        ActiveSet<FurnitureBox>.Add(this);
    }

    protected override void Disabled()
    {
        base.Disabled();
        ActiveSet<FurnitureBox>.Remove(this);
    }

    /// <summary>Opening hides the crate and puts the piece into the player's hands. Closing puts it back into the crate.</summary>
    public override void OpenCloseCover()
    {
        Vibrations.Light();
        if (coverIsOpen)
        {
            Shut();
            return;
        }
        (coverIsOpen, crate.Active) = (true, false);
        Sounds.boxOpen.Play();
        var furniture = Furnitures.Make(furnitureType);
        furniture.saved?.id = id;
        The.Station.objectPlacer.OpenPlacer(furniture, ObjectPlacer.PlacementState.Furniture);
    }

    protected override void Shut()
    {
        if (coverIsOpen)
            The.Station.objectPlacer.Return();
    }

    public void PlayerGaveUpSpawningFurniture()
    {
        (coverIsOpen, crate.Active) = (false, true);
        Sounds.boxClose.Play();
    }

    /// <summary>Removes the crate after its piece was placed.</summary>
    public void Emptied()
    {
        Discard();
        Node.Destroy();
    }
}
