using Tollaven.Engine;

namespace Tollaven;

/// <summary>Notes and coins, and how customers pay with them. An int or long is in cents, a float or double in dollars.</summary>
public static class Money
{
    /// <summary>No balance can be higher, whether it is in dollars, energy or chips.</summary>
    public const long Most = 1_000_000_000;

    /// <summary>The casino pays a dollar for this many chips.</summary>
    public const int ChipsPerDollar = 10;

    const int MostChange = 2000;
    const int MostPieces = 6;

    /// <summary>Notes and coins in cents, the largest first.</summary>
    public static readonly int[] Pieces = [5000, 2000, 1000, 500, 100, 50, 25, 10, 5, 1];

    /// <summary>For prices and bills. Balances need <see cref="Cents(double)"/>, which is exact for larger amounts.</summary>
    public static int Cents(float dollars) => (int)MathF.Round(dollars * 100);
    public static float Dollars(int cents) => cents / 100f;

    /// <summary>For balances, which can reach a billion dollars.</summary>
    public static long Cents(double dollars) => (long)Math.Round(Math.Clamp(dollars, -Most, Most) * 100, MidpointRounding.AwayFromZero);
    public static double Dollars(long cents) => cents / 100.0;

    public static bool IsNote(int piece) => piece >= 100;

    /// <summary>Makes a note or a coin that lies flat.</summary>
    public static Node Make(int piece) => Game.App.Assets.Model(IsNote(piece) ? $"bank_note_{piece / 100}" : $"coin_{piece}").Make();

    /// <summary>Splits an amount into as few notes and coins as possible.</summary>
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

    /// <summary>Returns what a customer hands over for a bill. They add the odd cents, so that the change needs few coins.</summary>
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
        // If possible, customers hand over no note that would come straight back as change: not $14 for $13.
        var sensible = ways.FindAll(way => !Count(way).Contains(way - round));
        return chance.Pick(sensible.Count > 0 ? sensible : ways) + odd;
    }
}
