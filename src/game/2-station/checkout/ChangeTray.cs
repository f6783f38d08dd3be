using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The change on the counter: notes on the left, coins on the right.</summary>
public sealed class ChangeTray(Vector3 till) : Component
{
    const int MostShown = 12;
    const double HopTime = 0.22;

    /// <summary>Shows these notes and coins. New ones hop out of the till. The list may only grow and shrink at its end.</summary>
    public void Show(IReadOnlyList<int> pieces)
    {
        while (Node.Children.Count > pieces.Count)
            Node.Children[^1].Destroy();
        for (var i = Node.Children.Count; i < Math.Min(pieces.Count, MostShown); i++)
        {
            var isNote = Money.IsNote(pieces[i]);
            var alike = pieces.Take(i).Count(piece => Money.IsNote(piece) == isNote);
            var place = isNote
                ? new Vector3(-0.1f + alike % 4 * 0.012f, alike * 0.01f, 0.04f - alike % 4 * 0.028f)
                : new Vector3(0.065f + alike % 2 * 0.085f, alike * 0.006f, 0.045f - alike / 2 % 2 * 0.09f);
            var piece = Node.Add(Money.Make(pieces[i]).At(till));
            piece.HopTo(place, Geometry.Turn(i % 3 * 7 - 7), 1, 0.25f, HopTime);
        }
    }
}
