using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The café on the quay, beside the boat market. Nobody serves there.</summary>
public sealed class HarbourCafeDeck(Node seats, Vector3 gate, Vector3[] promenade) : Cafe(CafeGuestsMax, (12, 28), promenade)
{
    public const int CafeGuestsMax = 8;

    static readonly Vector3 SideBySide = new(0.35f, 0, 0);

    protected override Vector3 Gate => gate;

    protected override void Started()
    {
        Furnish(seats.Children);
        BeginBusy();
    }

    protected override Way? UnseenWay() => Townspeople.IsInView(gate) ? null : new(gate - SideBySide, SideBySide, gate);
}
