/*
 * Runs a guest's betting loop as a coroutine that waits, bets, waits again and shows the result,
 * until the caller's condition ends it. Each outcome is drawn before the machine's visual begins,
 * so the display and the guest's gesture only present what is already decided. The machine plays
 * in each round, while nextReaction holds back the gestures.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays a guest's rounds. Bets and wins are only for show, and the guest reacts to a round only now and then.</summary>
public sealed class CasinoGuestRounds(CasinoPatronView view, Chance chance)
{
    const float ResultDelay = 3;

    double nextReaction;

    double Now => view.Clock.Now;
    bool ShowsFeelings => Now >= nextReaction;

    /// <summary>Plays one round after the other until <paramref name="isOver"/> returns true.</summary>
    public IEnumerator<Wait> Play(CasinoCrowd.Station station, Func<bool> isOver)
    {
        var next = Now + chance.Between(0.2f, 1.2f);
        // next is captured, so a new value applies to the following wait. A change of seat delays
        // a bet or a result, but not the end of play.
        bool IsDue() => isOver() || Now >= next && !view.IsChangingSeat;
        while (true)
        {
            yield return Wait.Until(IsDue);
            if (isOver())
                yield break;
            var (win, tier) = Bet(station);
            next = Now + ResultDelay;

            yield return Wait.Until(IsDue);
            if (isOver())
                yield break;
            next = Now + ShowResult(station, win, tier);
        }
    }

    (int Win, int Tier) Bet(CasinoCrowd.Station station)
    {
        if (ShowsFeelings)
            view.Bet(100 * chance.Whole(1, 4));
        var (win, tier) = DrawWin();
        station.BeginVisual(ResultDelay, win > 0);
        return (win, tier);
    }

    (int Win, int Tier) DrawWin()
    {
        var wins = chance.Happens(0.78f);
        // A tier is drawn for losses too, and reaches the display with a win of 0.
        var tier = chance.Next() switch { < 0.2f => 2, < 0.55f => 1, _ => 0 };
        return (!wins ? 0 : tier switch
        {
            0 => 50 * chance.Whole(2, 19),
            1 => 250 * chance.Whole(4, 17),
            _ => 1000 * chance.Whole(5, 16),
        }, tier);
    }

    /// <summary>Returns the seconds until the guest bets again.</summary>
    float ShowResult(CasinoCrowd.Station station, int win, int tier)
    {
        var shown = win > 0 ? chance.Between(2.1f, 2.7f) : chance.Between(0.25f, 0.55f);
        station.display?.Finish(win, tier, shown);
        if (ShowsFeelings)
            React(win);
        return shown;
    }

    void React(int win)
    {
        // Only results move this on, so a round whose bet was shown also gets a reaction to its
        // result.
        nextReaction = Now + chance.Between(12, 18);
        if (win > 0)
            view.Reward(win);
        else
            view.Lose();
    }
}
