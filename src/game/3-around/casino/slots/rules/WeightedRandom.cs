using Tollaven.Engine;

namespace Tollaven;

/// <summary>A draw in which the heavier comes more often.</summary>
public static class WeightedRandom
{
    /// <summary>Nothing, when nothing has any weight.</summary>
    public static T? Pick<T>(T[] items, Func<T, int> weightSelector, Chance chance)
    {
        var sum = 0;
        foreach (var item in items)
            sum += weightSelector(item);
        if (sum < 1)
            return default;
        var left = chance.Whole(0, sum);
        foreach (var item in items)
        {
            left -= weightSelector(item);
            if (left < 0)
                return item;
        }
        return items[^1];
    }
}
