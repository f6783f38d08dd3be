using Tollaven.Engine;

namespace Tollaven;

// What a guest does, from coming in to going home.
public sealed partial class CasinoCrowd
{
    const double DecideEvery = 0.2;
    const float ResultDelay = 3;

    /// <param name="comesAfter">Seconds until he first tries to come in, if the player doesn't find him here.</param>
    IEnumerator<Wait> SpendEvening(Visitor guest, double comesAfter)
    {
        if (guest.phase == Phase.Away)
            yield return Wait.Seconds(comesAfter);
        var (games, isFound) = (0, guest.station != null);
        while (true)
        {
            if (!isFound)
            {
                yield return Wait.For(guest.phase == Phase.Away ? ComeIn(guest) : Stroll(guest));
                if (!guest.HasArrived || guest.station!.Busy)
                {
                    ReleaseStation(guest);
                    guest.phase = Phase.Roaming;
                    continue;
                }
            }
            yield return Wait.For(Play(guest, immediate: isFound));
            isFound = false;

            var goesHome = ++games >= 3 && chance.Happens(0.2f);
            guest.phase = Phase.StandingUp;
            guest.view.Stand();
            while (guest.view.IsChangingSeat)
                yield return Wait.Frame;
            ReleaseStation(guest);
            guest.phase = Phase.Roaming;
            if (!goesHome)
                continue;
            yield return Wait.For(GoHome(guest));
            games = 0;
        }
    }

    /// <summary>From the entrance to a machine or a table, once one is free and the player looks elsewhere.</summary>
    IEnumerator<Wait> ComeIn(Visitor guest)
    {
        while (!TryEnter(guest))
            yield return Wait.Seconds(3);
        yield return Wait.For(Walk(guest, patience: 35));
    }

    bool TryEnter(Visitor guest)
    {
        if (Townspeople.IsInView(entrance)
            || Available(chance.Whole(0, stations.Length), preferReserved: true, lounge: false) is not { } station
            || !SpawnAt(guest, entrance))
            return false;
        return guest.view.Node.Active = HeadFor(guest, station);
    }

    /// <summary>From one place to look at to the next, until he finds a game or a seat and has walked there.</summary>
    IEnumerator<Wait> Stroll(Visitor guest)
    {
        guest.phase = Phase.Roaming;
        var stops = chance.Whole(1, 3);
        do
        {
            if (!HeadForNextSight(guest))
                yield return Wait.Seconds(1);
            else
            {
                yield return Wait.For(Walk(guest, patience: 18));
                if (guest.HasArrived)
                    yield return Wait.Seconds(chance.Between(2, 5));
                else
                    stops = 0;
            }
        }
        while (--stops > 0 || !TryVisit(guest, guest.restNext) && !TryVisit(guest, !guest.restNext));
        yield return Wait.For(Walk(guest, patience: 28));
    }

    /// <summary>Until he is there, finds no way, has had enough, or the player takes the place he is heading for.</summary>
    IEnumerator<Wait> Walk(Visitor guest, double patience)
    {
        var late = Now + patience;
        do
            yield return Wait.Seconds(DecideEvery);
        while (RecoverWalking(guest) || !guest.IsThere && !guest.IsCutOff && Now < late && guest.station is not { Busy: true });
    }

    /// <summary>Round after round, until his time is up or the player takes the place. Only now and then he shows what he feels.</summary>
    IEnumerator<Wait> Play(Visitor guest, bool immediate)
    {
        var station = guest.station!;
        guest.phase = Phase.Playing;
        guest.restNext = !station.lounge;
        guest.view.PlayAt(station.lookAt, station.seat, immediate);
        var end = Now + (station.lounge ? chance.Between(14, 25) : chance.Between(35, 65));
        var next = station.lounge ? end : Now + chance.Between(0.2f, 1.2f);
        bool IsOver() => Now >= end || station.Busy;
        bool IsDue() => IsOver() || Now >= next && !guest.view.IsChangingSeat;
        while (true)
        {
            yield return Wait.Until(IsDue);
            if (IsOver())
                yield break;
            if (Now >= guest.nextReaction)
                guest.view.Bet(100 * chance.Whole(1, 4));
            var (win, tier) = DrawWin();
            station.BeginVisual(ResultDelay, win > 0);
            next = Now + ResultDelay;

            yield return Wait.Until(IsDue);
            if (IsOver())
                yield break;
            var shown = win > 0 ? chance.Between(2.1f, 2.7f) : chance.Between(0.25f, 0.55f);
            station.display?.Finish(win, tier, shown);
            next = Now + shown;
            if (Now < guest.nextReaction)
                continue;
            guest.nextReaction = Now + chance.Between(12, 18);
            if (win > 0)
                guest.view.Reward(win);
            else
                guest.view.Lose();
        }
    }

    (int Amount, int Tier) DrawWin()
    {
        var wins = chance.Happens(0.78f);
        var tier = chance.Next() switch { < 0.2f => 2, < 0.55f => 1, _ => 0 };
        return (!wins ? 0 : tier switch
        {
            0 => 50 * chance.Whole(2, 19),
            1 => 250 * chance.Whole(4, 17),
            _ => 1000 * chance.Whole(5, 16),
        }, tier);
    }

    /// <summary>Nobody vanishes before the player's eyes if he can help it.</summary>
    IEnumerator<Wait> GoHome(Visitor guest)
    {
        guest.phase = Phase.Leaving;
        Destination(guest, entrance);
        var late = Now + 35;
        do
            yield return Wait.Seconds(DecideEvery);
        while (RecoverWalking(guest) || Now < late && (!guest.IsThere || Townspeople.IsInView(guest.Position)));
        guest.view.Node.Active = false;
        guest.phase = Phase.Away;
        yield return Wait.Seconds(chance.Between(4, 9));
    }

    bool TryVisit(Visitor guest, bool lounge) =>
        Available(chance.Whole(0, stations.Length), !lounge, lounge, guest) is { } station && HeadFor(guest, station);

    bool HeadFor(Visitor guest, Station station)
    {
        if (!Destination(guest, station.approach))
            return false;
        station.owner = guest;
        guest.station = station;
        guest.phase = Phase.Arriving;
        guest.roamPoint = -1;
        return true;
    }

    static void ReleaseStation(Visitor guest)
    {
        guest.station?.CancelVisual();
        guest.station?.owner = null;
        guest.station = null;
    }

    bool HeadForNextSight(Visitor guest)
    {
        for (var i = 1; i <= wanderPoints.Length; i++)
        {
            var next = (guest.roamPoint + i) % wanderPoints.Length;
            if (wanderPoints[next] is not { } point || !IsFree(point, guest, 1.8f) || !Destination(guest, point))
                continue;
            guest.roamPoint = next;
            return true;
        }
        guest.agent.Forget();
        ResetProgress(guest);
        guest.roamPoint = -1;
        return false;
    }
}
