using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A named series of random numbers. The same seed and name always give the same series.</summary>
public sealed class Chance(int seed, string name)
{
    readonly Random random = new(HashCode(seed, name));

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float Next() => random.NextSingle();
    public float Between(float least, float most) => least + (most - least) * random.NextSingle();
    /// <summary>A whole number, never <paramref name="to"/> itself.</summary>
    public int Whole(int from, int to) => random.Next(from, to);
    /// <summary>True with this probability.</summary>
    public bool Happens(float share) => random.NextSingle() < share;
    public T Pick<T>(IReadOnlyList<T> list) => list[random.Next(list.Count)];

    /// <summary>A random point in a ball of radius 1 around the origin.</summary>
    public Vector3 InBall()
    {
        while (true)
        {
            if (new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1)) is var point && point.LengthSquared() <= 1)
                return point;
        }
    }

    public void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var j = random.Next(i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }

    // string.GetHashCode gives other values at every start of the program.
    static int HashCode(int seed, string name)
    {
        foreach (var letter in name)
            seed = unchecked(seed * 31 + letter);
        return seed;
    }
}
