namespace Tollaven;

/// <summary>
/// Sums in the saved game, in whole cents. Their numbers are dollars, and too short for the cents of a fortune: what one lacks stands
/// beside it.
/// </summary>
static class SavedMoney
{
    static string RestKey(string key) => key + ".RestInCents";

    public static long Read(string key, float otherwise = 0) =>
        Money.Cents((double)Game.Store.Get(key, otherwise)) + Game.Store.Get(RestKey(key), 0);

    public static void Write(string key, long cents)
    {
        var dollars = (float)Money.Dollars(cents);
        Game.Store.Set(key, dollars);
        Game.Store.Set(RestKey(key), (int)(cents - Money.Cents((double)dollars)));
    }
}
