namespace Tollaven;

/// <summary>
/// A machine's four jackpots. Each bet has its own. They grow with every paid spin and are reset when they are won. A persistent ladder
/// only reads the saved jackpots. A round changes a copy of it (<see cref="Stage"/>), and the journal saves the copy together with the bet.
/// </summary>
public sealed class JackpotLadder(SlotMachineConfig config, bool persistent)
{
    public static readonly JackpotTier[] Tiers = Enum.GetValues<JackpotTier>();

    readonly Dictionary<(JackpotTier, float Bet), float> simulatedPools = [];

    string PoolKey(JackpotTier tier, float bet) =>
        $"Chip{(config.jackpotSaveId == "" ? "" : "_")}{config.jackpotSaveId}_JackpotRtpV2_Bet{(long)MathF.Round(bet)}_{tier}";

    public float GetAmount(JackpotTier tier, float bet)
    {
        var seed = Seed(tier, bet);
        var stored = persistent ? Game.Store.Get(PoolKey(tier, bet), seed) : simulatedPools.GetValueOrDefault((tier, bet), seed);
        return float.IsFinite(stored) ? Math.Clamp(stored, seed, MathF.Max(seed, config.jackpotCapBetMultipliers[(int)tier] * bet)) : seed;
    }

    /// <summary>The jackpots of a bet, from Mini to Grand.</summary>
    public float[] GetAmounts(float bet) => [.. Tiers.Select(tier => GetAmount(tier, bet))];

    public JackpotLadder Stage(float bet)
    {
        var staged = new JackpotLadder(config, persistent: false);
        foreach (var tier in Tiers)
            staged.SetAmount(tier, bet, GetAmount(tier, bet));
        return staged;
    }

    public void GrowPools(float bet)
    {
        foreach (var tier in Tiers)
            SetAmount(tier, bet, GetAmount(tier, bet) + config.jackpotGrowthPerSpinMultipliers[(int)tier] * bet);
    }

    public float Award(JackpotTier tier, float bet)
    {
        var amount = GetAmount(tier, bet);
        SetAmount(tier, bet, Seed(tier, bet));
        return amount;
    }

    public Dictionary<string, float> Snapshot(float bet) => Tiers.ToDictionary(tier => PoolKey(tier, bet), tier => GetAmount(tier, bet));

    void SetAmount(JackpotTier tier, float bet, float amount) => simulatedPools[(tier, bet)] = amount;
    float Seed(JackpotTier tier, float bet) => config.jackpotSeedBetMultipliers[(int)tier] * bet;
}
