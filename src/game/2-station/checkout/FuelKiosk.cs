using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The little booth of a fuel counter, with the card reader.</summary>
public sealed class FuelKiosk : Component
{
    /// <summary>Seconds that a card takes to the reader and back, including the beep.</summary>
    public const double TapTime = 2 * Way + Beep;

    const double Way = 0.25, Beep = 0.1;

    public void Tap(Node card) => card.Run(Tapping(card, card.Parent!, Node.Part("Tap")));

    IEnumerator<Wait> Tapping(Node card, Node holder, Node reader)
    {
        yield return Wait.For(card.HopTo(holder.ToLocal(reader.WorldPosition), Geometry.Turn(180, 60), 1, 0.12f, Way));
        Sounds.cardReader.Play(reader.WorldPosition);
        yield return Wait.Seconds(Beep);
        card.HopTo(Vector3.Zero, Geometry.Turn(180, 30), 1, 0.12f, Way);
    }
}
