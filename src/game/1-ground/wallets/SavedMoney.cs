namespace Tollaven;

/// <summary>
/// Saves amounts of money with every cent. The saved game has dollars as a float, which is not precise enough for the cents of a large
/// amount. So the missing cents are saved under a second key.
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
