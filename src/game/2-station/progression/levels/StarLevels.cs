namespace Tollaven;

/// <summary>One step up: the stars it takes and what arriving pays, in dollars.</summary>
public sealed record StarLevel(int exp, int money);

/// <summary>What each level takes and gives. The first row leads to level 2; after the last it goes on by itself.</summary>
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

    /// <summary>The step that leads to a level, from 2 on.</summary>
    public static StarLevel To(int level) => level - 2 < Rows.Length
        ? Rows[Math.Max(level - 2, 0)]
        : new(Continued(level - 2, row => row.exp), Continued(level - 2, row => row.money));

    /// <summary>Past the table it grows every other level, by what the last two rows added.</summary>
    static int Continued(int index, Func<StarLevel, int> column)
    {
        var growth = Math.Max(0, column(Rows[^1]) - column(Rows[^3]));
        return (int)Math.Min(Most, column(Rows[^1]) + (long)growth * ((index - Rows.Length + 1) / 2));
    }

    /// <summary>All the stars it takes to get to a level.</summary>
    public static int TotalTo(int level)
    {
        var total = 0;
        for (var each = 2; each <= level; each++)
            total += To(each).exp;
        return total;
    }
}
