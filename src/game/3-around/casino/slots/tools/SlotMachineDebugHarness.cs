#if !SHIPPED
using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The results of many simulated spins. Rates are in percent. The simulation doesn't change balances, the journal or saved jackpots.
/// </summary>
public sealed record SlotMachineDebugHarness(int Spins, double Wagered, double Paid, int WinningSpins, int Features)
{
    public const float BetAmount = 10000;

    public double Return => Wagered > 0 ? Paid / Wagered * 100 : 0;
    public double WinRate => 100.0 * WinningSpins / Math.Max(Spins, 1);
    public double TriggerRate => 100.0 * Features / Math.Max(Spins, 1);

    public static SlotMachineDebugHarness RunSimulation(SlotMachineConfig config, int simulatedSpins, Chance chance)
    {
        var ladder = new JackpotLadder(config, persistent: false);
        var paid = 0.0;
        var winningSpins = 0;
        var features = 0;
        for (var spin = 0; spin < simulatedSpins; spin++)
        {
            var grid = ReelStripGenerator.Generate(config, chance);
            var lineWin = PaylineEvaluator.Total(PaylineEvaluator.EvaluatePaidSpin(grid, config, BetAmount));
            ladder.GrowPools(BetAmount);
            paid += lineWin;
            winningSpins += lineWin > 0 ? 1 : 0;
            if (!HoldAndWinController.ShouldTrigger(grid, config))
                continue;
            var feature = new HoldAndWinController(config, ladder, grid);
            while (feature.StepRespin(chance)) { }
            paid += feature.Resolve(BetAmount).totalFeatureWin;
            features++;
        }
        return new(simulatedSpins, (double)simulatedSpins * BetAmount, paid, winningSpins, features);
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"[SlotMachineDebugHarness] {Spins} spins — win rate: {WinRate:F2}%, Hold&Win trigger rate: {TriggerRate:F3}%, " +
        $"RTP: {Return:F1}% (wagered {Wagered:N0}, paid {Paid:N0})");
}
#endif
