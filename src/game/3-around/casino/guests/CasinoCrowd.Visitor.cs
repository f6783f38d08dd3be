using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public sealed partial class CasinoCrowd
{
    public enum Phase { Away, Arriving, Playing, StandingUp, Leaving, Roaming }

    /// <summary>A guest, who lives his own evening: he comes in, plays, rests, strolls about and goes home.</summary>
    public sealed class Visitor
    {
        public readonly CasinoPatronView view;
        public readonly CasinoGuestWalk walk;

        readonly Chance chance = Game.App.Random("casino guests");
        readonly CasinoFloor floor;
        readonly CasinoGuestRounds rounds;
        bool restNext;

        /// <param name="restNext">He would rather sit down first than play.</param>
        public Visitor(CasinoPatronView view, CasinoFloor floor, bool restNext)
        {
            this.view = view;
            this.floor = floor;
            this.restNext = restNext;
            walk = new CasinoGuestWalk(this, floor);
            rounds = new CasinoGuestRounds(view, chance);
        }

        public Phase phase { get; private set; }
        /// <summary>The place that he has, or is on his way to.</summary>
        public Station? station { get; private set; }

        public Vector3 Position => view.Node.WorldPosition;
        public bool IsWalking => phase is Phase.Arriving or Phase.Leaving or Phase.Roaming;

        /// <summary>Where he will stand next. Who goes home needs no room there.</summary>
        public Vector3 HeadsFor => phase switch
        {
            Phase.Playing or Phase.StandingUp => station!.approach,
            Phase.Leaving when !walk.detouring => Position,
            _ => walk.Goal,
        };

        double Now => view.Clock.Now;

        /// <summary>The player finds him at this place.</summary>
        public void AppearAt(Station place)
        {
            if (!SpawnAt(place.approach))
                return;
            Take(place);
            phase = Phase.Playing;
        }

        /// <summary>The player finds him at one of the sights.</summary>
        public void AppearStrolling(int firstSight)
        {
            for (var i = 0; i < floor.Sights.Count && phase == Phase.Away; i++)
            {
                if (SpawnAt(floor.Sights[(firstSight + i) % floor.Sights.Count]))
                    phase = Phase.Roaming;
            }
        }

        /// <param name="comesAfter">Seconds until he first tries to come in, if the player doesn't find him here.</param>
        public IEnumerator<Wait> SpendEvening(double comesAfter)
        {
            if (phase == Phase.Away)
                yield return Wait.Seconds(comesAfter);
            var visits = 0;
            while (true)
            {
                if (phase == Phase.Away)
                    yield return Wait.For(ComeIn());
                while (station == null)
                    yield return Wait.For(Stroll());
                yield return Wait.For(Play(station));
                var goesHome = ++visits >= 3 && chance.Happens(0.2f);
                yield return Wait.For(GetUp());
                if (goesHome)
                {
                    yield return Wait.For(GoHome());
                    visits = 0;
                }
            }
        }

        /// <summary>From the entrance to a machine or a table, once one is free and the player looks elsewhere.</summary>
        IEnumerator<Wait> ComeIn()
        {
            while (!TryEnter())
                yield return Wait.Seconds(3);
            yield return Wait.For(WalkToStation(patience: 35));
        }

        /// <summary>From one sight to the next, until he finds a game or a seat.</summary>
        IEnumerator<Wait> Stroll()
        {
            var sight = -1;
            var stops = chance.Whole(1, 3);
            do
            {
                sight = HeadForSight(after: sight);
                if (sight < 0)
                {
                    yield return Wait.Seconds(1);
                    continue;
                }
                yield return Wait.For(Walk(patience: 18));
                if (walk.HasArrived)
                    yield return Wait.Seconds(chance.Between(2, 5));
                else
                    stops = 0;
            }
            while (--stops > 0 || !TryVisit(restNext) && !TryVisit(!restNext));
            yield return Wait.For(WalkToStation(patience: 28));
        }

        /// <summary>Plays or rests until his time is up or the player takes the place.</summary>
        IEnumerator<Wait> Play(Station place)
        {
            view.PlayAt(place.lookAt, place.seat, immediate: phase == Phase.Playing);
            phase = Phase.Playing;
            restNext = !place.lounge;
            var end = Now + (place.lounge ? chance.Between(14, 25) : chance.Between(35, 65));
            bool IsOver() => Now >= end || place.Busy;
            yield return place.lounge ? Wait.Until(IsOver) : Wait.For(rounds.Play(place, IsOver));
        }

        IEnumerator<Wait> GetUp()
        {
            phase = Phase.StandingUp;
            view.Stand();
            while (view.IsChangingSeat)
                yield return Wait.Frame;
            GiveUpStation();
        }

        /// <summary>Nobody vanishes before the player's eyes if he can help it.</summary>
        IEnumerator<Wait> GoHome()
        {
            phase = Phase.Leaving;
            walk.Destination(floor.Entrance);
            var late = Now + 35;
            yield return Wait.For(walk.Until(() => Now >= late || walk.IsThere && !Townspeople.IsInView(Position)));
            view.Node.Active = false;
            phase = Phase.Away;
            yield return Wait.Seconds(chance.Between(4, 9));
        }

        /// <summary>When he doesn't get there, or the player does before him, he looks for another.</summary>
        IEnumerator<Wait> WalkToStation(double patience)
        {
            yield return Wait.For(Walk(patience));
            if (!walk.HasArrived || station!.Busy)
                GiveUpStation();
        }

        /// <summary>Until he is there, finds no way, has had enough, or the player takes the place he is heading for.</summary>
        IEnumerator<Wait> Walk(double patience)
        {
            var late = Now + patience;
            return walk.Until(() => walk.IsThere || walk.IsCutOff || Now >= late || station is { Busy: true });
        }

        bool TryEnter()
        {
            if (Townspeople.IsInView(floor.Entrance) || FindStation(lounge: false) is not { } free || !SpawnAt(floor.Entrance))
                return false;
            return view.Node.Active = HeadFor(free);
        }

        bool SpawnAt(Vector3 place)
        {
            if (floor.GroundNear(place, 1) is not { } point || !floor.IsFree(point, this, fromPlayer: 2))
                return false;
            walk.PlaceAt(point);
            return view.Node.Active = true;
        }

        /// <summary>Sets out for the next sight that is free and tells which it is; -1 when there is none.</summary>
        int HeadForSight(int after)
        {
            for (var i = 1; i <= floor.Sights.Count; i++)
            {
                var next = (after + i) % floor.Sights.Count;
                if (floor.IsFree(floor.Sights[next], this, fromPlayer: 1.8f) && walk.Destination(floor.Sights[next]))
                    return next;
            }
            walk.Forget();
            return -1;
        }

        bool TryVisit(bool lounge) => FindStation(lounge) is { } free && HeadFor(free);

        Station? FindStation(bool lounge) => floor.Available(chance.Whole(0, floor.Stations.Count), lounge, this);

        bool HeadFor(Station place)
        {
            if (!walk.Destination(place.approach))
                return false;
            Take(place);
            phase = Phase.Arriving;
            return true;
        }

        void Take(Station place)
        {
            station = place;
            place.Take(this);
        }

        void GiveUpStation()
        {
            station!.Release();
            station = null;
            phase = Phase.Roaming;
        }
    }
}
