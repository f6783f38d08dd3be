using Tollaven.Engine;

namespace Tollaven;

/// <summary>The hole in a boat's deck, and its cap.</summary>
public sealed class MarinaBoatFiller : Component
{
    const float OpenAngle = 115;
    const double Swing = 0.45;

    /// <summary>It looks at the dock, and so far up that a spout goes in straight down.</summary>
    public Node Mouth { get; } = new("Mouth") { Rotation = Geometry.Turn(90, -56) };

    public static MarinaBoatFiller Fit(StraitBoat boat)
    {
        var flange = boat.hull.Part("Fuel fill");
        var filler = flange.Add(new MarinaBoatFiller());
        flange.Add(filler.Mouth);
        return filler;
    }

    public void Open(bool open) =>
        Node.Part("Cap hinge").TurnTo(Geometry.Turn(0, open ? OpenAngle : 0), Swing).Ease(open ? Ease.BackOut : Ease.SineInOut);
}
