using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The screen of a slot machine. All positions are pixels in the picture of its frame. Around the frame, the backdrop fills the window.
/// </summary>
public sealed class SlotScreen : Canvas
{
    // The banner dims the machine, but not the wallet that its money flies to.
    public const int NotesLevel = CanvasLevels.CasinoGames + 1, BannerLevel = NotesLevel + 1, WalletLevel = BannerLevel + 1;

    const float Tilt = -5; // degrees, for the signs next to the reels

    static readonly Vector2 artworkSize = new(1536, 1024);
    static readonly Colour spinShade = new(0.39f, 0.39f, 0.42f);

    public SlotScreen(SlotMachineUI machine, SlotMachineConfig config) : base("Slot screen")
    {
        Level = CanvasLevels.CasinoGames;
        Reference = artworkSize;
        Whole = true;
        Hit = Hit.Shield;
        Verbatim = true;
        Active = false;
        Add(new PictureView(CozySlotArt.Backdrop(config)) { Sizing = Sizing.Cover });
        Artwork = Add(Stage());
        Artwork.Add(new PictureView(CozySlotArt.Frame(config)));
        Jackpots = Artwork.Add(new JackpotLadderHUD());
        for (var reel = 0; reel < Reels.Length; reel++)
        {
            Reels[reel] = Artwork.Add(new ReelView(reel, config))
                .Put(291.8f + reel * ReelView.Breadth, 274.4f, ReelView.Breadth, SlotGrid.RowCount * ReelView.Pitch);
        }
        var chalk = new TextStyle(StationUITheme.TitleFont, 25) { Colour = new(1, 0.95f, 0.84f) };
        Artwork.Add(new Label("Good\nFood\nGood\nLuck!", chalk, "Motto") { Angle = Tilt }).Put(49, 567, 120, 146);

        Bet = Artwork.Add(new SlotBetDisplay()).Put(241, 793, 200, 52);
        WinMeter = Artwork.Add(new SlotWinMeter()).Put(534, 774, 540, 107);
        Respins = Artwork.Add(new RespinCounterUI()).Put(653, 739, 230, 40);
        Hint = Artwork.Add(new SlotHintBadge { Anchor = Anchor.TopLeft, Pivot = new(0.5f, 0), Offset = new(804, 922) });
        FeatureTitle = Artwork.Add(new PictureView(CozySlotArt.Get("lettered_hold_win"), "Feature title")).Put(445, 379, 645, 184);

        Artwork.Add(new SlotButton("Exit", "button_exit", "back", machine.OnExitButtonPressed, () => machine.CanExit)).Put(23, 24, 180, 78);
        Artwork.Add(new SlotButton("Lower bet", "button_minus", "lower bet", machine.OnBetDecrease, () => machine.CanLowerBet))
            .Put(149, 784, 88, 92);
        Artwork.Add(new SlotButton("Raise bet", "button_plus", "raise bet", machine.OnBetIncrease, () => machine.CanRaiseBet))
            .Put(445, 784, 88, 92);
        var auto = Artwork.Add(new SlotButton("Auto", "button_auto", "auto spin", machine.ToggleAuto, () => machine.CanToggleAuto))
            .Put(1089, 780, 107, 100);
        AutoStopArt = auto.Face.Add(new PictureView(CozySlotArt.Get("footer_stop"), "Stop") { Active = false }).Put(-7, -2, 123, 102);
        Spin = new("Spin", "button_spin", "spin", machine.OnSpinButtonPressed, () => machine.CanPressSpin) { Shade = spinShade };
        Artwork.Add(Spin).Put(1239, 739, 184, 184);

        var chips = Hang(Artwork, new ChipPlaque(() => machine.IsInFront), 206);
        Cash = Hang(Artwork.Add(new Canvas("Money") { Level = WalletLevel }), new MoneyPlaque(), 327).Cash;
        ChipSpend = Artwork.Add(new SlotChipSpendFeedback(chips, Bet.ChipIcon));
        Notes = SlotCelebrationVFX.Make(Artwork, "SlotRewardBursts");
        Banner = Add(new FeatureWinBannerUI(Cash));
    }

    public Element Artwork { get; }
    public ReelView[] Reels { get; } = new ReelView[SlotGrid.ReelCount];
    public JackpotLadderHUD Jackpots { get; }
    public SlotBetDisplay Bet { get; }
    public SlotWinMeter WinMeter { get; }
    public RespinCounterUI Respins { get; }
    public SlotHintBadge Hint { get; }
    public PictureView FeatureTitle { get; }
    public PictureView AutoStopArt { get; }
    public SlotButton Spin { get; }
    public CasinoCashRewardHUD Cash { get; }
    public SlotChipSpendFeedback ChipSpend { get; }
    /// <summary>Banknotes that fly when there is no banner.</summary>
    public SlotCelebrationVFX Notes { get; }
    public FeatureWinBannerUI Banner { get; }

    /// <summary>
    /// Loads the two large pictures onto the graphics chip, by showing them almost invisibly. It takes one per frame, because both at once
    /// would make the game stutter.
    /// </summary>
    public static IEnumerator<Wait> WarmUp(Node owner, SlotMachineConfig config)
    {
        var sheet = owner.Add(new Canvas("Slot pictures") { Hit = Hit.BranchThrough, Opacity = 0.01f });
        foreach (var picture in (Picture[])[CozySlotArt.Backdrop(config), CozySlotArt.Frame(config)])
        {
            sheet.Add(new PictureView(picture) { Size = new(1) });
            yield return Wait.Frame;
        }
        sheet.Destroy();
    }

    /// <summary>Makes an element of the same size as the frame's picture, in the middle of its parent.</summary>
    public static Element Stage() => new("Stage") { Anchor = Anchor.Centre, Size = artworkSize };

    static T Hang<T>(Element parent, T plaque, float top) where T : WalletPlaque
    {
        (plaque.Offset, plaque.Hinge, plaque.Angle) = (new(1362, top), new(1, 0.5f), Tilt);
        return parent.Add(plaque);
    }
}
