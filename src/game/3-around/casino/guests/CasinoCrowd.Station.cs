using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public sealed partial class CasinoCrowd
{
    /// <summary>A place for one guest: at a machine, at the roulette, or to rest. Its points are the world's.</summary>
    public sealed class Station
    {
        static readonly TextStyle signStyle = new(StationUITheme.TitleFont, 56) { Colour = new(1, 0.83f, 0.36f) };

        public readonly Vector3 approach, lookAt;
        public readonly Vector3? seat;
        public readonly bool npcOnly, lounge;
        /// <summary>The top node of its machine or table.</summary>
        public readonly Node? game;
        public readonly CasinoAmbientDisplay? display;
        public Visitor? owner;
        /// <summary>The nearest free ground to its approach; null where there is none.</summary>
        public Vector3? point;

        public Station(CasinoPlan.Station plan, Node room, Node? game)
        {
            approach = room.ToWorld(plan.Approach);
            lookAt = room.ToWorld(plan.LookAt);
            seat = plan.Seat is { } top ? room.ToWorld(top) : null;
            npcOnly = plan.NpcOnly;
            lounge = plan.Lounge;
            this.game = game;
            if (plan.SlotCamera == null)
                return;
            display = game!.FindDeep("Screen")?.Add(new CasinoAmbientDisplay());
            if (!npcOnly)
                return;
            game.FindDeep("Name")?.Active = false;
            var sign = new Canvas("Reserved for house players") { UnitsPerMetre = 420, Size = new(330, 92), Verbatim = true };
            sign.Add(new Label("RESERVED", signStyle));
            game.Add(sign).Position = game.ToLocal(lookAt) + new Vector3(0, 0.65f, -0.02f);
        }

        ICasinoGame? Played => game?.Get<ICasinoGame>();

        /// <summary>The player has taken the machine or table.</summary>
        public bool Busy => Played is { IsOpen: true };

        public void BeginVisual(float duration, bool wins)
        {
            display?.Begin(duration, wins);
            Played?.BeginAmbientSpin(duration);
        }

        /// <summary>A wheel runs on: others have bet on it, too.</summary>
        public void CancelVisual() => display?.Cancel();
    }

    public enum Phase { Away, Arriving, Playing, StandingUp, Leaving, Roaming }

    /// <summary>A guest who comes and goes. Times are the crowd's.</summary>
    public sealed class Visitor(CasinoPatronView view)
    {
        public readonly CasinoPatronView view = view;
        public readonly Walker agent = view.Get<Walker>()!;
        public Phase phase;
        public Station? station;

        public Vector3 destination;
        /// <summary>Which of the room's sights he strolls to; -1 for none.</summary>
        public int roamPoint = -1;
        /// <summary>He would rather sit down than play.</summary>
        public bool restNext;
        public double nextReaction;

        public bool detouring, yields;
        public Vector3 progressPosition, resumeDestination;
        public float stalledFor;
        public double detourUntil, retryDetourAt;

        public Vector3 Position => view.Node.WorldPosition;
        public bool IsWalking => phase is Phase.Arriving or Phase.Leaving or Phase.Roaming;
        public bool IsThere => agent.Rest < 0.2f;
        public bool IsCutOff => agent.HasGoal && agent.Route != Route.Complete;
        public bool HasArrived => IsThere && !IsCutOff;
    }
}
