namespace Tollaven;

/// <summary>The stars that lead from one level to the next, and the reward for the new level in dollars.</summary>
public sealed record StarLevel(int exp, int money);

/// <summary>The stars and rewards of all levels. The first row leads to level 2. After the last row, the values are calculated.</summary>
public static class StarLevels
{
    const int Most = short.MaxValue;

    public static readonly StarLevel[] Rows =
    [
        new(5, 20),
        new(10, 25),
        new(15, 30),
        new(25, 40),
        new(35, 50),
        new(45, 60),
        new(55, 75),
        new(65, 90),
        new(80, 110),
        new(100, 130),
        new(120, 150),
        new(150, 180),
        new(180, 210),
        new(210, 240),
        new(240, 270),
        new(270, 300),
        new(300, 340),
        new(330, 380),
        new(360, 420),
        new(390, 460),
        new(420, 500),
        new(450, 550),
        new(480, 600),
        new(510, 650),
    ];

    /// <summary>The stars and reward for reaching a level. The lowest one is 2.</summary>
    public static StarLevel To(int level) => level - 2 < Rows.Length
        ? Rows[Math.Max(level - 2, 0)]
        : new(Continued(level - 2, row => row.exp), Continued(level - 2, row => row.money));

    /// <summary>Continues a column after the last row. The value grows at every second level, by as much as in the last two rows.</summary>
    static int Continued(int index, Func<StarLevel, int> column)
    {
        var growth = Math.Max(0, column(Rows[^1]) - column(Rows[^3]));
        return (int)Math.Min(Most, column(Rows[^1]) + (long)growth * ((index - Rows.Length + 1) / 2));
    }

    /// <summary>All stars that are needed to reach a level.</summary>
    public static int TotalTo(int level)
    {
        var total = 0;
        for (var each = 2; each <= level; each++)
            total += To(each).exp;
        return total;
    }
}
