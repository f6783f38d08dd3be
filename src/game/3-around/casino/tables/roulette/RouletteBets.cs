using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The 49 areas that take bets. Their bounds are in metres: x runs from the zero towards the columns, and y away from the player.
/// </summary>
public static class RouletteBets
{
    public const int Pockets = 37, FirstColumn = 37, FirstDozen = 40, Low = 43, Even = 44, Red = 45, Black = 46, Odd = 47, High = 48;

    /// <param name="ReturnMultiplier">How many chips come back for each chip staked, including that chip.</param>
    public sealed record Area(int Id, string Label, Rect Bounds, int ReturnMultiplier)
    {
        /// <summary>True for the areas of single numbers.</summary>
        public bool IsStraight => Id < Pockets;
        /// <summary>The area's text on the felt and in the bet view.</summary>
        public string ShortLabel => Id is >= FirstColumn and < FirstDozen ? "2:1" : Label;
        public bool IsRed => Id == Red || RouletteBets.IsRed(Id);
        public bool IsBlack => Id == Black || Id > 0 && IsStraight && !IsRed;

        public bool Wins(int number) => IsStraight ? number == Id : number != 0 && Id switch
        {
            < FirstDozen => (number - 1) % 3 == 2 - (Id - FirstColumn),
            < Low => (number - 1) / 12 == Id - FirstDozen,
            Low => number <= 18,
            Even => number % 2 == 0,
            Red => RouletteBets.IsRed(number),
            Black => !RouletteBets.IsRed(number),
            Odd => number % 2 == 1,
            _ => number >= 19,
        };
    }

    public static readonly Area[] Areas = [.. Lay()];

    public static bool IsRed(int number) => number is 1 or 3 or 5 or 7 or 9 or 12 or 14 or 16 or 18 or
        19 or 21 or 23 or 25 or 27 or 30 or 32 or 34 or 36;

    public static Area? Find(int id) => Array.Find(Areas, area => area.Id == id);

    public static Area? At(float x, float y)
    {
        foreach (var area in Areas)
        {
            if (area.Bounds.Contains(new(x, y)))
                return area;
        }
        return null;
    }

    static IEnumerable<Area> Lay()
    {
        yield return new(0, "0", Enlarged(-0.0605f, 0.16f, 0.09f, 0.405f), 36);
        for (var column = 0; column < 12; column++)
        {
            for (var row = 0; row < 3; row++)
            {
                var number = 3 * column + 3 - row;
                yield return new(number, $"{number}", Enlarged(0.101f * column + 0.035f, 0.295f - 0.135f * row, 0.101f, 0.135f), 36);
            }
        }
        for (var row = 0; row < 3; row++)
            yield return new(FirstColumn + row, $"COLUMN {3 - row}", Enlarged(1.247f, 0.295f - 0.135f * row, 0.086f, 0.135f), 3);
        string[] dozens = ["1st 12", "2nd 12", "3rd 12"], halves = ["1–18", "EVEN", "RED", "BLACK", "ODD", "19–36"];
        foreach (var (i, label) in dozens.Index())
            yield return new(FirstDozen + i, label, Enlarged(0.101f * (4 * i + 1.5f) + 0.035f, -0.122f, 0.404f, 0.13f), 3);
        foreach (var (i, label) in halves.Index())
            yield return new(Low + i, label, Enlarged(0.101f * (2 * i + 0.5f) + 0.035f, -0.262f, 0.202f, 0.13f), 2);
    }

    /// <summary>
    /// Makes an area from its middle and size. The whole layout is stretched to fill the felt. The far corner of the zero stays in place.
    /// </summary>
    static Rect Enlarged(float x, float y, float width, float height) => new(
        (x - width / 2 + 0.1055f) * 1.05f - 0.1055f, (y - height / 2 - 0.3625f) * 1.35f + 0.3625f, width * 1.05f, height * 1.35f);
}
