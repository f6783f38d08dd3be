using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Announces a large win over the whole screen. It shows the win's name and counts up the amount. Once the player claims the win, it flies
/// into the wallet.
/// </summary>
public sealed class FeatureWinBannerUI : Element
{
    const double LeastJackpotTime = 1.65;

    static readonly Finish dimmer = new(0, new Coat(0, new(0.09f, 0.035f, 0.015f, 0.72f)));
    static readonly TextStyle amountStyle =
        new(StationUITheme.TitleFont, 72) { LeastSize = 35, Colour = new(0.1f, 0.29f, 0.28f), Foot = new(0.045f, 0.16f, 0.17f) };

    readonly CasinoCashRewardHUD wallet;
    readonly PictureView glow, rays, crest, titleArt;
    readonly Element flash, content;
    readonly CashCounter amountText;
    readonly SlotButton claimButton;
    readonly SlotCelebrationVFX rewardVfx;
    bool claimed;
    int collectionIntensity;

    public FeatureWinBannerUI(CasinoCashRewardHUD wallet) : base("Win banner")
    {
        this.wallet = wallet;
        Active = false;
        Hit = Hit.Shield;
        Add(new Panel(dimmer) { Margin = -2 });
        var behind = Add(SlotScreen.Stage());
        glow = behind.Add(CozySlotArt.Glow(Colour.White, 1)).Put(287, 31, 962, 962);
        rays = behind.Add(new PictureView(CozySlotArt.Get("rays")) { Tint = new(1, 0.71f, 0.24f, 0.3f) }).Put(292, 20, 952, 952);
        flash = Add(new Panel(new(0, new Coat(0, new(1, 0.87f, 0.56f)))) { Margin = -2 });
        rewardVfx = SlotCelebrationVFX.Make(this, "TreasureShower");

        content = Add(new Canvas("CelebrationContent") { Level = SlotScreen.BannerLevel }).Add(SlotScreen.Stage());
        crest = content.Add(new PictureView(CozySlotArt.Get("crest"))).Put(622, 41, 292, 205);
        var ribbon = content.Add(CozySlotArt.Card()).Put(276, 522, 984, 154);
        amountText = ribbon.Add(new CashCounter(amountStyle, "Banner amount") { Margin = new(79, 22) });
        titleArt = content.Add(new PictureView()).Put(246, 225, 1044, 297);
        claimButton = content.Add(new SlotButton("Claim", "lettered_claim", "spin", OnClaimPressed, () => !claimed));
        claimButton.Put(591, 765, 354, 111);
    }

    /// <summary>The title that is shown now, such as "BIG WIN" or "GRAND". Empty while the banner is hidden.</summary>
    public string Title { get => Active ? field : ""; private set; } = "";
    public bool AwaitsClaim => claimButton.CanBeUsed;

    public IEnumerator<Wait> PlaySimpleWin(string label, float amount) => Present([], label, amount);

    /// <summary>Announces the win of hold-and-win: first each jackpot, then the total.</summary>
    public IEnumerator<Wait> PlaySequence(HoldAndWinResult result, float bet) =>
        Present(result.jackpotsWon, SlotWinTierLabels.GetLabel(result.totalFeatureWin, bet) ?? "TREASURE WIN", result.totalFeatureWin);

    IEnumerator<Wait> Present(List<(JackpotTier Tier, float Amount)> jackpots, string label, float amount)
    {
        if (amount <= 0)
            yield break;
        Active = true;
        claimed = false;
        claimButton.Active = false;
        content.Rest();
        this.FadeFrom(0, 1, 0.18);
        var turning = rays.Tween("turn", 32, share => rays.Angle = 360 * share).Ease(Ease.Linear).Repeat();
        try
        {
            foreach (var (tier, won) in jackpots)
            {
                Reveal(tier.ToString().ToUpperInvariant(), won, (int)tier, countTime: 1.25);
                yield return Wait.Seconds(Math.Max(LeastJackpotTime, CasinoAudio.Clip(CasinoAudio.CueForLabel(Title))?.Length ?? 0));
            }
            var intensity = label switch { "MEGA WIN" => 3, "SUPER WIN" => 2, "BIG WIN" => 1, _ => 0 };
            Reveal(label, amount, intensity, countTime: 1.45 + 0.25 * intensity);

            claimButton.Active = true;
            claimButton.ZoomFrom(1, 1.035f, 0.85, Ease.SineInOut).Repeat(backAndForth: true);
            yield return Wait.Until(() => claimed);
            yield return Wait.For(Collect());
        }
        finally
        {
            turning.Stop();
            claimButton.Rest();
            CasinoAudio.Stop(this);
            Active = false;
        }
    }

    void Reveal(string label, float amount, int intensity, double countTime)
    {
        Title = label;
        collectionIntensity = intensity;
        titleArt.Picture = CozySlotArt.Title(label);
        CasinoAudio.Play(this, CasinoAudio.CueForLabel(label));
        SlotHaptics.Celebration(label);
        glow.Tint = Accent(label).Fade(0.38f + 0.07f * intensity);
        content.ZoomFrom(0.78f, 1, 0.48, Ease.BackOut);
        content.Tween("turn", 0.42, share => content.Angle = 3 * (1 - share)).Ease(Ease.CubicOut);
        titleArt.ZoomFrom(0.65f, 1, 0.5, Ease.BackOut);
        crest.ZoomFrom(0.6f, 1, 0.55, Ease.BackOut);
        flash.FadeFrom(0.1f + 0.035f * intensity, 0, 0.3, Ease.CubicOut);
        App.Interface.LayoutNow(); // the falling banknotes need the size of the screen
        rewardVfx.Celebrate(intensity);
        amountText.Set(0);
        amountText.CountTo(amount, countTime, Ease.QuartOut).Then(() =>
        {
            amountText.Pop(1.075f, 0.07, 0.23, Ease.BackOut);
            rewardVfx.Burst(SlotCelebrationVFX.Middle, 8);
        });
    }

    static Colour Accent(string label) => label switch
    {
        "MINI" => new(0.78f, 0.4f, 1),
        "MINOR" => new(0.3f, 0.75f, 1),
        "MAJOR" => new(0.22f, 0.95f, 0.5f),
        "GRAND" => new(1, 0.3f, 0.22f),
        "MEGA WIN" => new(1, 0.57f, 0.12f),
        "SUPER WIN" => new(0.67f, 0.43f, 1),
        _ => new(0.3f, 0.95f, 0.85f),
    };

    void OnClaimPressed()
    {
        claimed = true;
        amountText.FinishCounting();
        SlotHaptics.Claim();
    }

    IEnumerator<Wait> Collect()
    {
        content.FadeFrom(1, 0, 0.32).Wait(0.18);
        content.ZoomFrom(1, 0.94f, 0.42, Ease.CubicIn);
        return wallet.Collect(rewardVfx, 32 + 10 * collectionIntensity, SlotCelebrationVFX.Middle);
    }
}
