using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public sealed partial class CasinoCrowd
{
    public enum Phase { Away, Arriving, Playing, StandingUp, Leaving, Roaming }

    /// <summary>A guest and their evening: they come in, play, rest, stroll about and go home.</summary>
    public sealed class Visitor
    {
        public readonly CasinoPatronView view;
        public readonly CasinoGuestWalk walk;

        readonly Chance chance = Game.App.Random("casino guests");
        readonly CasinoFloor floor;
        readonly CasinoGuestRounds rounds;
        bool restNext;

        /// <param name="restNext">True if the guest wants to rest before they play.</param>
        public Visitor(CasinoPatronView view, CasinoFloor floor, bool restNext)
        {
            this.view = view;
            this.floor = floor;
            this.restNext = restNext;
            walk = new CasinoGuestWalk(this, floor);
            rounds = new CasinoGuestRounds(view, chance);
        }

        public Phase phase { get; private set; }
        /// <summary>The place that the guest uses or is walking to. Null if they have none.</summary>
        public Station? station { get; private set; }

        public Vector3 Position => view.Node.WorldPosition;
        public bool IsWalking => phase is Phase.Arriving or Phase.Leaving or Phase.Roaming;

        /// <summary>Where the guest will stand next. Guests on the way home need no room there, so it is their current position.</summary>
        public Vector3 HeadsFor => phase switch
        {
            Phase.Playing or Phase.StandingUp => station!.approach,
            Phase.Leaving when !walk.detouring => Position,
            _ => walk.Goal,
        };

        double Now => view.Clock.Now;

        /// <summary>Puts the guest at this place before the player comes in.</summary>
        public void AppearAt(Station place)
        {
            if (!SpawnAt(place.approach))
                return;
            Take(place);
            phase = Phase.Playing;
        }

        /// <summary>Puts the guest at one of the sights before the player comes in.</summary>
        public void AppearStrolling(int firstSight)
        {
            for (var i = 0; i < floor.Sights.Count && phase == Phase.Away; i++)
            {
                if (SpawnAt(floor.Sights[(firstSight + i) % floor.Sights.Count]))
                    phase = Phase.Roaming;
            }
        }

        /// <param name="comesAfter">Seconds until the guest first tries to come in, if they are not in the casino yet.</param>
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

        /// <summary>
        /// Waits until a machine or table is free and the player doesn't see the entrance. Then the guest comes in and walks to the game.
        /// </summary>
        IEnumerator<Wait> ComeIn()
        {
            while (!TryEnter())
                yield return Wait.Seconds(3);
            yield return Wait.For(WalkToStation(patience: 35));
        }

        /// <summary>Walks from one sight to the next until the guest finds a game or a seat.</summary>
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

        /// <summary>Lets the guest play or rest until their time is up or the player takes the place.</summary>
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

        /// <summary>
        /// Walks to the entrance. The guest disappears there as soon as the player doesn't see it, and after 35 seconds in any case.
        /// </summary>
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

        /// <summary>Walks to the chosen place. Gives it up if the guest can't get there or the player takes it first.</summary>
        IEnumerator<Wait> WalkToStation(double patience)
        {
            yield return Wait.For(Walk(patience));
            if (!walk.HasArrived || station!.Busy)
                GiveUpStation();
        }

        /// <summary>Walks until the guest arrives, finds no path or loses patience, or until the player takes their place.</summary>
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

        /// <summary>Sends the guest to the next sight that is free. Returns its index, or -1 if there is none.</summary>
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
