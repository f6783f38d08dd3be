using Tollaven.Engine;

namespace Tollaven;

/// <summary>Where the ball goes. This house is kind: whoever has an outside bet seldom gets nothing. Stakes are chips by area.</summary>
public static class RouletteOutcomeSelector
{
    const float OutsideRescueChance = 0.75f;

    /// <summary>Chips that come back, stakes included.</summary>
    public static int Payout(int number, IReadOnlyDictionary<int, int> stakes) =>
        RouletteBets.Areas.Where(area => area.Wins(number)).Sum(area => stakes.GetValueOrDefault(area.Id) * area.ReturnMultiplier);

    /// <summary>Numbers that pay a little: never one that is backed straight, nor more than three times all that is staked.</summary>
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
