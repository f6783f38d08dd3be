#if !SHIPPED
using System.Globalization;
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Debug options for the slot machine at which the player sits, or for the nearest one.</summary>
public static class SlotDebugOptions
{
    const string Plain = "shell ice_cream lifebuoy sailboat treasure_chest pump";

    /// <summary>Grids for tests and for "slot_force", in the order of <see cref="SlotGrid.Cells"/>.</summary>
    public static readonly Dictionary<string, string> Grids = new()
    {
        ["loss"] = "shell shell shell crab crab crab pump pump pump gull gull gull lifebuoy lifebuoy lifebuoy",
        ["small"] = "shell pump treasure_chest shell crab ice_cream shell gull sailboat coin_2 lifebuoy crab crab lifebuoy jackpot_major",
        ["big"] = "pump shell lifebuoy pump crab ice_cream wild gull sailboat pump coin_2 crab pump lifebuoy treasure_chest",
        ["feature"] = $"coin_1 crab coin_2 gull coin_1 crab coin_3 coin_1 coin_4 {Plain}",
        ["jackpot"] = $"jackpot_grand crab coin_2 gull jackpot_grand crab coin_4 coin_15 jackpot_grand {Plain}",
    };

    static SlotMachineDebugHarness? simulated;

    public static DebugOption[] All =>
    [
        new("Slot machine", "spin") { Set = bet => Spin(float.Parse(bet, CultureInfo.InvariantCulture)) },
        // Takes one of the names above, or the ids of fifteen symbols.
        new("Slot machine", "slot_force")
        {
            Set = grid => Machine?.Controller.forcedSymbolIds = Grids.GetValueOrDefault(grid, grid).Split(' '),
        },
        new("Slot machine", "slot_simulate") { Set = spins => Simulate(int.Parse(spins, CultureInfo.InvariantCulture)) },
        new("Slot machine", "slot_return") { Value = () => Rounded(simulated?.Return) },
        new("Slot machine", "slot_hits") { Value = () => Rounded(simulated?.WinRate) },
        new("Slot machine", "slot_features") { Value = () => Rounded(simulated?.TriggerRate) },
        new("Slot machine", "Slot_Text_Screen") { Run = OpenTextScreen },
        new("Slot machine", "Slot_Welcome") { Run = PlayWelcome },
        new("Slot machine", "Chip_Exchange") { Run = () => SimulationGameComponents.Active?.chipExchange.Open() },
    ];

    public static SlotMachineUI? Machine => CasinoSeat.Taken?.Get<SlotMachineUI>() ??
        Game.App.World.Scenes.Where(scene => scene.IsOpen).SelectMany(scene => scene.InChildren<SlotMachineUI>())
            .Where(machine => !CasinoCrowd.IsNpcOnly(machine.Node))
            .MinBy(machine => Vector3.Distance(machine.Node.WorldPosition, The.Player.Feet));

    static double? Rounded(double? percent) => percent is { } value ? Math.Round(value, 3) : null;

    static void Spin(float bet)
    {
        if (Machine is not { } machine)
            Game.Log.Warning("[Debug] There are slot machines only in the casino.");
        else if (!machine.IsOpen)
            machine.Controller.Spin(bet);
        else
        {
            machine.ChooseBet(Array.IndexOf(SlotMachineUI.betOptions, (int)bet));
            if (machine.CurrentBet == bet)
                machine.OnSpinButtonPressed();
            else
                Game.Log.Warning($"[Debug] The machine can't take a bet of {bet} now.");
        }
    }

    static void Simulate(int spins)
    {
        simulated = SlotMachineDebugHarness.RunSimulation(SunsetPier.Config, spins, Game.App.Random("slot simulation"));
        Game.Log.Info(simulated.ToString());
    }

    static void OpenTextScreen()
    {
        if (Machine is { IsOpen: false } machine)
            Open(machine.Node, () => new SlotMachineTextDebugUI(machine.Controller));
    }

    static void Open<T>(Node owner, Func<T> make) where T : StationWindow =>
        (owner.OfType<T>().FirstOrDefault() ?? owner.Add(make())).Open();

    /// <summary>Plays the three welcome spins from the beginning, without the owner's lines between them.</summary>
    static void PlayWelcome()
    {
        if (CasinoWelcomeSpins.IsActive || Machine is not { Controller.IsBusy: false } machine)
            return;
        foreach (var key in (string[])[CasinoWelcomeSpins.GrantedKey, CasinoWelcomeSpins.StartedKey, CasinoWelcomeSpins.CompletedKey])
            Game.Store.Delete(key);
        if (CasinoWelcomeSpins.BeginWelcome(machine.Controller))
            machine.Run(Lead());

        IEnumerator<Wait> Lead()
        {
            while (!CasinoWelcomeSpins.IsComplete)
            {
                CasinoWelcomeSpins.SetInputReady(true);
                yield return Wait.Until(() => !CasinoWelcomeSpins.InputReady && !machine.Controller.IsBusy);
            }
            yield return Wait.Seconds(3);
            CasinoWelcomeSpins.EndWelcome();
        }
    }
}
#endif
