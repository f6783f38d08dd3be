/*
 * Runs each guest as a state machine: Decide looks at his phase and deadline, and either moves him
 * on or lets Play or Roam continue within the phase. He arrives, plays or rests at a station,
 * stands up, then roams towards another station or leaves. HeadFor links station and visitor to
 * each other, and ReleaseStation undoes both links. The deadline limits patience on a walk, sets
 * the length of a stay at a station, and is the time of the next arrival while he is away.
 */
namespace Tollaven;

// What a guest does next.
public sealed partial class CasinoCrowd
{
    const float ResultDelay = 3;

    void Decide(Visitor visitor)
    {
        var late = Now >= visitor.deadline;
        switch (visitor.phase)
        {
            case Phase.Away when late:
                Arrive(visitor);
                break;
            // Giving up is tested before arrival, so a guest who reaches a station that has just
            // become busy doesn't sit down.
            case Phase.Arriving when late || visitor.station!.Busy || visitor.IsCutOff:
                ReleaseStation(visitor);
                StartRoam(visitor);
                break;
            case Phase.Arriving when visitor.IsThere:
                BeginPlaying(visitor, immediate: false);
                break;
            case Phase.Playing when late || visitor.station!.Busy:
                // Only from his third station on can he go home, with a chance of 0.2 each time he
                // gets up.
                visitor.leaveAfterStanding = visitor.activities >= 3 && chance.Happens(0.2f);
                visitor.phase = Phase.StandingUp;
                visitor.view.Stand();
                Decide(visitor); // who stood can go at once
                break;
            case Phase.Playing when !visitor.station!.lounge && !visitor.view.IsChangingSeat:
                Play(visitor);
                break;
            case Phase.StandingUp when !visitor.view.IsChangingSeat:
                ReleaseStation(visitor);
                if (visitor.leaveAfterStanding)
                    Leave(visitor);
                else
                    StartRoam(visitor);
                break;
            // Nobody vanishes before the player's eyes if he can help it.
            case Phase.Leaving when late || visitor.IsThere && !Townspeople.IsInView(visitor.Position):
                // Past the deadline he is hidden even in plain view, so a blocked guest can't stay
                // in this phase for good.
                visitor.view.Node.Active = false;
                visitor.phase = Phase.Away;
                visitor.deadline = Now + chance.Between(4, 9);
                break;
            case Phase.Roaming:
                Roam(visitor, late);
                break;
        }
    }

    void Arrive(Visitor visitor)
    {
        // Set first, so that each failed attempt below leaves him away and is tried again in 3
        // seconds. HeadFor replaces it on success.
        visitor.deadline = Now + 3;
        if (Townspeople.IsInView(entrance)
            || Available(chance.Whole(0, stations.Length), preferReserved: true, lounge: false) is not { } station)
            return;
        if (SpawnAt(visitor, entrance) && !HeadFor(visitor, station, 35))
            visitor.view.Node.Active = false;
    }

    bool HeadFor(Visitor visitor, Station station, double patience)
    {
        // The route comes before the claim: a station that can't be reached never gets an owner.
        if (!Destination(visitor, station.approach))
            return false;
        (station.owner, visitor.station) = (visitor, station);
        visitor.phase = Phase.Arriving;
        visitor.deadline = Now + patience;
        visitor.roamPoint = -1;
        return true;
    }

    void BeginPlaying(Visitor visitor, bool immediate)
    {
        // After a game he prefers a lounge next, and after a lounge a game. Roam reads this when
        // it picks a station.
        var station = visitor.station!;
        (visitor.phase, visitor.restNext) = (Phase.Playing, !station.lounge);
        visitor.deadline = Now + (station.lounge ? chance.Between(14, 25) : chance.Between(35, 65));
        visitor.nextBet = Now + chance.Between(0.2f, 1.2f);
        visitor.activities++;
        visitor.view.PlayAt(station.lookAt, station.seat, immediate);
    }

    static void ReleaseStation(Visitor visitor)
    {
        // The display is cancelled while the link still exists. Clearing resultAt drops an
        // unfinished round, so its result isn't shown at the next station.
        visitor.station?.CancelVisual();
        visitor.station?.owner = null;
        (visitor.station, visitor.resultAt) = (null, null);
    }

    void Leave(Visitor visitor)
    {
        visitor.phase = Phase.Leaving;
        visitor.deadline = Now + 35;
        visitor.activities = 0;
        // The result can be ignored: without a route, the deadline still ends the phase.
        Destination(visitor, entrance);
    }

    /// <summary>Round after round; only now and then does he show what he feels.</summary>
    void Play(Visitor visitor)
    {
        var (station, reacts) = (visitor.station!, Now >= visitor.nextReaction);
        // A null resultAt compares as false, so with no round running this falls through to the
        // bet below.
        if (Now >= visitor.resultAt)
        {
            var won = visitor.winAmount > 0;
            var shown = won ? chance.Between(2.1f, 2.7f) : chance.Between(0.25f, 0.55f);
            station.display?.Finish(visitor.winAmount, visitor.winTier, shown);
            (visitor.resultAt, visitor.nextBet) = (null, Now + shown);
            if (!reacts)
                return;
            visitor.nextReaction = Now + chance.Between(12, 18);
            if (won)
                visitor.view.Reward(visitor.winAmount);
            else
                visitor.view.Lose();
        }
        else if (visitor.resultAt == null && Now >= visitor.nextBet)
        {
            if (reacts)
                visitor.view.Bet(100 * chance.Whole(1, 4));
            var won = chance.Happens(0.78f);
            // The tier is drawn even for a loss, where the amount is 0. A draw of 0.3 gives tier
            // 1, hence a multiple of 250.
            visitor.winTier = chance.Next() switch { < 0.2f => 2, < 0.55f => 1, _ => 0 };
            visitor.winAmount = !won ? 0 : visitor.winTier switch
            {
                0 => 50 * chance.Whole(2, 19),
                1 => 250 * chance.Whole(4, 17),
                _ => 1000 * chance.Whole(5, 16),
            };
            visitor.resultAt = Now + ResultDelay;
            station.BeginVisual(ResultDelay, won);
        }
    }

    void StartRoam(Visitor visitor)
    {
        (visitor.phase, visitor.roamStops) = (Phase.Roaming, chance.Whole(1, 3));
        NextRoam(visitor);
    }

    void NextRoam(Visitor visitor)
    {
        visitor.deadline = Now + 18;
        for (var i = 1; i <= wanderPoints.Length; i++)
        {
            // Starts after the current point and tries that one last: from 3 of 5 the order is 4,
            // 0, 1, 2, 3. From -1 it begins at 0.
            var next = (visitor.roamPoint + i) % wanderPoints.Length;
            if (wanderPoints[next] is not { } point || !IsFree(point, visitor, 1.8f) || !Destination(visitor, point))
                continue;
            (visitor.roamPoint, visitor.pauseUntil) = (next, null);
            return;
        }
        // No point will do, so the old walk is dropped. With pauseUntil already set, Roam's ??=
        // keeps this one second instead of drawing a longer pause.
        visitor.agent.Forget();
        ResetProgress(visitor);
        (visitor.roamPoint, visitor.pauseUntil) = (-1, Now + 1);
    }

    void Roam(Visitor visitor, bool late)
    {
        // Running late or being cut off uses up the remaining stops, so he looks for a station now
        // instead of waiting to arrive.
        if (late || visitor.IsCutOff)
            visitor.roamStops = 0;
        else if (!visitor.IsThere || Now < (visitor.pauseUntil ??= Now + chance.Between(2, 5)))
            return;
        // With 2 stops, the first pause leaves 1 and he walks on; the second leaves 0 and he seeks
        // a station.
        if (--visitor.roamStops <= 0)
        {
            if (TryVisit(visitor, visitor.restNext) || TryVisit(visitor, !visitor.restNext))
                return;
            // Both kinds were unavailable or out of reach, so he walks to one more point and asks
            // again there.
            visitor.roamStops = 1;
        }
        NextRoam(visitor);
    }

    bool TryVisit(Visitor visitor, bool lounge) =>
        Available(chance.Whole(0, stations.Length), !lounge, lounge, visitor) is { } station && HeadFor(visitor, station, 28);
}
