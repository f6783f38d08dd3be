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
        /// <summary>The nearest free ground to its approach; null where there is none.</summary>
        public readonly Vector3? point;
        public readonly bool npcOnly, lounge;
        /// <summary>The top node of its machine or table.</summary>
        public readonly Node? game;
        public readonly CasinoAmbientDisplay? display;

        public Station(CasinoPlan.Station plan, Node room, Node? game)
        {
            approach = room.ToWorld(plan.Approach);
            lookAt = room.ToWorld(plan.LookAt);
            seat = plan.Seat is { } top ? room.ToWorld(top) : null;
            point = room.WalkMap.Nearest(approach, CasinoPatronView.Gait, 1, out var ground) ? ground : null;
            npcOnly = plan.NpcOnly;
            lounge = plan.Lounge;
            this.game = game;
            if (plan.SlotCamera == null)
                return;
            display = game!.FindDeep("Screen")?.Add(new CasinoAmbientDisplay());
            if (npcOnly)
                Reserve(game);
        }

        /// <summary>Whose place it is, from when he sets out for it until he has got up.</summary>
        public Visitor? owner { get; private set; }

        /// <summary>The player has taken the machine or table.</summary>
        public bool Busy => Played is { IsOpen: true };

        ICasinoGame? Played => game?.Get<ICasinoGame>();

        public void Take(Visitor visitor) => owner = visitor;

        public void Release()
        {
            CancelVisual();
            owner = null;
        }

        public void BeginVisual(float duration, bool wins)
        {
            display?.Begin(duration, wins);
            Played?.BeginAmbientSpin(duration);
        }

        /// <summary>A wheel runs on: others have bet on it, too.</summary>
        public void CancelVisual() => display?.Cancel();

        /// <summary>A sign takes the place of the machine's name.</summary>
        void Reserve(Node machine)
        {
            machine.FindDeep("Name")?.Active = false;
            var sign = new Canvas("Reserved for house players") { UnitsPerMetre = 420, Size = new(330, 92), Verbatim = true };
            sign.Add(new Label("RESERVED", signStyle));
            machine.Add(sign).Position = machine.ToLocal(lookAt) + new Vector3(0, 0.65f, -0.02f);
        }
    }
}
