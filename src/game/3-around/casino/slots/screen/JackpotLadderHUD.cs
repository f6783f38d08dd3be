using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the four jackpots of the current bet as cash. The fields around them are part of the frame's picture.</summary>
public sealed class JackpotLadderHUD : Element
{
    const float RestingGlow = 0.06f;

    static readonly TextStyle style = SlotHudTypography.Words(27, Colour.White, new(1, 0.95f, 0.83f));

    // From Mini to Grand.
    static readonly (float Left, float Width, Colour Accent)[] fields =
    [
        (1054, 210, new(0.98f, 0.83f, 1)),
        (840, 175, new(0.77f, 0.93f, 1)),
        (522, 178, new(0.83f, 1, 0.63f)),
        (273, 226, new(1, 0.86f, 0.49f)),
    ];

    readonly CashCounter[] amounts = new CashCounter[fields.Length];
    readonly PictureView[] glows = new PictureView[fields.Length];

    public JackpotLadderHUD() : base("Jackpots")
    {
        foreach (var (tier, (left, width, accent)) in fields.Index())
            glows[tier] = Add(CozySlotArt.Glow(accent, RestingGlow)).Put(left, 189, width, 40);
        foreach (var (tier, (left, width, _)) in fields.Index())
            amounts[tier] = Add(new CashCounter(style, $"{(JackpotTier)tier} jackpot")).Put(left + 12, 192, width - 24, 36);
    }

    /// <summary>Counts up to the new jackpots. If one has become smaller, it changes at once.</summary>
    public void Refresh(SlotMachineController controller, float bet, bool atOnce = false)
    {
        foreach (var tier in JackpotLadder.Tiers)
        {
            var (counter, amount) = (amounts[(int)tier], controller.GetJackpotAmount(tier, bet));
            if (atOnce || amount < counter.Target)
                counter.Set(amount);
            else if (amount > counter.Target)
                counter.CountTo(amount, 0.55);
        }
    }

    public void PulseTier(JackpotTier tier)
    {
        amounts[(int)tier].Pop(1.06f, 0.16, 0.38);
        glows[(int)tier].Flare(0.32f, 0.12, RestingGlow, 0.65);
    }
}
