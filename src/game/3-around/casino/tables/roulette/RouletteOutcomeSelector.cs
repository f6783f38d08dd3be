using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Decides where the ball lands. It is kind to players with outside bets: most spins that would pay them nothing become a small win.
/// Stakes are in chips, by the area's Id.
/// </summary>
public static class RouletteOutcomeSelector
{
    const float OutsideRescueChance = 0.75f;

    /// <summary>Returns how many chips come back, including the stakes.</summary>
    public static int Payout(int number, IReadOnlyDictionary<int, int> stakes) =>
        RouletteBets.Areas.Where(area => area.Wins(number)).Sum(area => stakes.GetValueOrDefault(area.Id) * area.ReturnMultiplier);

    /// <summary>
    /// Finds the numbers that would give a small win. They have no bet of their own, and pay at most three times the sum of all stakes.
    /// </summary>
    public static List<int> SmallWinCandidates(IReadOnlyDictionary<int, int> stakes)
    {
        var most = 3 * stakes.Values.Sum();
        return [.. Enumerable.Range(1, 36)
            .Where(number => stakes.GetValueOrDefault(number) == 0 && Payout(number, stakes) is > 0 and var payout && payout <= most)];
    }

    public static int Select(int naturalResult, IReadOnlyDictionary<int, int> stakes, Chance chance) =>
        Payout(naturalResult, stakes) == 0 && SmallWinCandidates(stakes) is [_, ..] candidates && chance.Happens(OutsideRescueChance)
            ? chance.Pick(candidates)
            : naturalResult;
}
