using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

public sealed partial class CasinoCrowd
{
    /// <summary>A place for one guest: at a machine, at the roulette table, or to rest. Its points are in world coordinates.</summary>
    public sealed class Station
    {
        static readonly TextStyle signStyle = new(StationUITheme.TitleFont, 56) { Colour = new(1, 0.83f, 0.36f) };

        public readonly Vector3 approach, lookAt;
        public readonly Vector3? seat;
        /// <summary>The nearest point to <see cref="approach"/> where a guest can stand. Null if there is none.</summary>
        public readonly Vector3? point;
        public readonly bool npcOnly, lounge;
        /// <summary>The root node of the machine or table. Null for places to rest.</summary>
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
            display = game!.FindDeep("Screen")?.Add(new CasinoAmbientDisplay(game.Get<SlotMachineController>()!.Config));
            if (npcOnly)
                Reserve(game);
        }

        /// <summary>The guest who uses this place, from the moment they set out for it until they have got up again.</summary>
        public Visitor? owner { get; private set; }

        /// <summary>True while the player plays at the machine or table.</summary>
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

        /// <summary>Takes the guest's round off the screen. A roulette wheel spins on, because others have bet on it, too.</summary>
        public void CancelVisual() => display?.Cancel();

        /// <summary>Shows a sign in place of the machine's name.</summary>
        void Reserve(Node machine)
        {
            machine.FindDeep("Name")?.Active = false;
            var sign = new Canvas("Reserved for house players") { UnitsPerMetre = 420, Size = new(330, 92), Verbatim = true };
            sign.Add(new Label("RESERVED", signStyle));
            machine.Add(sign).Position = machine.ToLocal(lookAt) + new Vector3(0, 0.65f, -0.02f);
        }
    }
}
