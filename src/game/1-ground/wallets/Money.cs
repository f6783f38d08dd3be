using Tollaven.Engine;

namespace Tollaven;

/// <summary>Notes and coins, and how people count with them. Whole numbers are cents; the balance and prices are dollars.</summary>
public static class Money
{
    /// <summary>Nobody has more dollars, or more of anything else.</summary>
    public const long Most = 1_000_000_000;

    const int MostChange = 2000;
    const int MostPieces = 6;

    /// <summary>Notes and coins in cents, the largest first.</summary>
    public static readonly int[] Pieces = [5000, 2000, 1000, 500, 100, 50, 25, 10, 5, 1];

    /// <summary>The cents of a price or a bill.</summary>
    public static int Cents(float dollars) => (int)MathF.Round(dollars * 100);
    public static float Dollars(int cents) => cents / 100f;

    /// <summary>The cents of a sum that may have grown for years, as far as a billion.</summary>
    public static long Cents(double dollars) => (long)Math.Round(Math.Clamp(dollars, -Most, Most) * 100, MidpointRounding.AwayFromZero);
    public static double Dollars(long cents) => cents / 100.0;

    public static bool IsNote(int piece) => piece >= 100;

    /// <summary>A note or a coin, lying flat.</summary>
    public static Node Make(int piece) => Game.App.Assets.Model(IsNote(piece) ? $"bank_note_{piece / 100}" : $"coin_{piece}").Make();

    /// <summary>An amount in as few pieces as can be.</summary>
    public static List<int> Count(int amount)
    {
        List<int> pieces = [];
        foreach (var piece in Pieces)
        {
            for (; amount >= piece; amount -= piece)
                pieces.Add(piece);
        }
        return pieces;
    }

    /// <summary>What somebody hands over for a bill. He adds the odd cents, so that the change takes few pieces.</summary>
    public static int Tender(int bill, Chance chance)
    {
        var odd = bill % 5;
        var round = bill - odd;
        List<int> ways = [];
        foreach (var step in (ReadOnlySpan<int>)[100, 500, 1000, 2000, 5000])
        {
            var way = (round / step + 1) * step;
            if (way - round <= MostChange && Count(way - round).Count <= MostPieces)
                ways.Add(way);
        }
        // If he can help it, he hands over no note only to get it back: not $14 for $13.
        var sensible = ways.FindAll(way => !Count(way).Contains(way - round));
        return chance.Pick(sensible.Count > 0 ? sensible : ways) + odd;
    }
}
