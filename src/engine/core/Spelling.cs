namespace Tollaven.Engine;

/// <summary>Compares texts, to suggest the right name for a mistyped one.</summary>
public static class Spelling
{
    /// <summary>How many letters have to be changed, added or removed to turn one text into the other.</summary>
    public static int Difference(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var (corner, left) = (row[0], row[0] = i);
            for (var j = 1; j <= b.Length; j++)
            {
                left = Math.Min(Math.Min(row[j], left) + 1, corner + (a[i - 1] == b[j - 1] ? 0 : 1));
                (corner, row[j]) = (row[j], left);
            }
        }
        return row[^1];
    }
}
