using Tollaven.Engine;

namespace Tollaven;

/// <summary>The row of spots for tanks in the fuel yard, along the x axis of its node.</summary>
public sealed class FuelTankSpots(Box space) : SpotArea(AreaTypes.FuelStorage, space)
{
    const float Depth = -0.2106f;
    const float Width = 2.7f; // metres; a tank closer than this takes the spot

    static readonly float[] Along = [-6.15f, -3.15f, -0.15f, 2.85f];

    public override int Slots => Along.Length;
    public override int FreeSlots => Slots - Standing().Count;

    protected override float OnSpotDistance => 0.3f;
    protected override float Margin => 1.5f;

    public Spot Position(int spot) => new(Node.ToWorld(new(Along[spot], 0, Depth)), Node.WorldRotation.Yaw());

    protected override IEnumerable<Spot> Spots(Furniture piece) => Enumerable.Range(0, Slots).Select(Position);
    protected override bool Belongs(Furniture piece) => true;

    protected override bool Free(Furniture piece, Spot spot, List<Furniture> others) => !others.Exists(tank => Takes(tank, spot));

    bool Takes(Furniture tank, Spot spot)
    {
        var off = Node.ToLocal(tank.Spot.Place) - Node.ToLocal(spot.Place);
        return MathF.Abs(off.X) < Width && MathF.Abs(off.Z) < Width;
    }
}
