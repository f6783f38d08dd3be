using Tollaven.Engine;

namespace Tollaven;

/// <summary>Picks items at random, in proportion to their weights.</summary>
public static class WeightedRandom
{
    /// <summary>Returns the type's default if all weights are zero.</summary>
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
