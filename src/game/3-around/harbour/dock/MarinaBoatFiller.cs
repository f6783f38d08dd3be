using Tollaven.Engine;

namespace Tollaven;

/// <summary>The opening for fuel in a boat's deck, with its cap.</summary>
public sealed class MarinaBoatFiller : Component
{
    const float OpenAngle = 115;
    const double Swing = 0.45;

    /// <summary>The node that a nozzle is attached to. It faces the dock, tilted so that the nozzle's spout points straight down.</summary>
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
