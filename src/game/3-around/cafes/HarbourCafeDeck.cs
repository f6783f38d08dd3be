using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The café on the quay, next to the boat market. It has no staff. A guest's cup just appears once they sit down.</summary>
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

    protected override void Attend(CafeTable table)
    {
        foreach (var guest in table.guests)
        {
            if (!guest.Seated || guest.Manners.Treat != null)
                continue;
            // The cups of the previous group disappear as soon as the first guest of this one gets theirs.
            table.dirty.ForEach(static cup => cup.Node.Destroy());
            table.dirty.Clear();
            var cup = Give("cafes/coffee_cup", table, guest).Node;
            cup.Scale = new(0.01f);
            cup.ScaleTo(Vector3.One, 0.25).Ease(Ease.CubicOut);
        }
    }

    protected override Way? UnseenWay() => Townspeople.IsInView(gate) ? null : new(gate - SideBySide, SideBySide, gate);
}
