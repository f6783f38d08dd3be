using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player at a machine's screen: his bet, auto spin and his wish to leave, and which of these he may change now.</summary>
public sealed class SlotMachineUI(SlotMachineController controller, CasinoSeat seat) : Component
{
    const double FirstAutoSpinDelay = 0.4, AutoSpinGap = 0.75;

    public static readonly int[] betOptions = CasinoChipVisuals.Denominations;

    SlotScreen screen = null!;
    SlotRoundPresentation presentation = null!;
    Tween? screenTransition;
    int betIndex;
    bool exitRequested;
    double nextAutoSpinTime;

    public SlotMachineController Controller => controller;
    public SlotMachineInteractable Owner => Get<SlotMachineInteractable>()!;
    /// <summary>Null while it is closed.</summary>
    public SlotScreen? Screen => IsOpen ? screen : null;

    public bool IsOpen => screen is { IsActive: true };
    bool IsTransitioning => screenTransition is { IsDone: false };
    /// <summary>Wholly in sight, with no shop or window before it.</summary>
    public bool IsInFront => IsOpen && !IsTransitioning && seat.IsInFront;
    public bool AutoSpin { get; private set; }

    public float CurrentBet => IsWelcome ? CasinoWelcomeSpins.Bet : betOptions[betIndex];
    /// <summary>Without chips it opens their shop.</summary>
    public bool CanPressSpin => IsReady && (controller.CanSpin(CurrentBet) || !IsWelcome && CasinoSeat.NeedsChipShop(CurrentBet));
    public bool CanLowerBet => MayChoose && betIndex > 0;
    public bool CanRaiseBet => MayChoose && betIndex < betOptions.Length - 1;
    public bool CanToggleAuto => MayChoose || AutoSpin;
    public bool CanExit => IsInFront && !exitRequested && !presentation.AwaitingClaim;

    bool IsWelcome => CasinoWelcomeSpins.IsBound(controller);
    bool IsReady => IsInFront && !exitRequested && !controller.IsBusy;
    bool MayChoose => IsReady && !IsWelcome;
    static double Chips => The.Chips.currencyAmount;
    float ChipShortfall => IsWelcome ? 0 : (float)Math.Max(0, CurrentBet - CasinoWelcomeSpins.SpendableChips(Chips));

    protected override void Destroyed() => CozySlotArt.ResetCache();

    // opening and closing

    public Tween OpenUIAnimated(double duration)
    {
        // Most machines are never sat at.
        if (screen == null)
        {
            screen = new(this, controller.Config);
            presentation = screen.Add(new SlotRoundPresentation(screen, controller));
            screen.Add(new SlotSpinAudio(screen.Reels));
            Add(screen);
        }
        exitRequested = false;
        seat.Show(screen, "slot_" + controller.MachineId);
        screen.Bet.Set(CurrentBet);
        screen.Jackpots.Refresh(controller, CurrentBet, atOnce: true);
        screen.Artwork.ZoomFrom(0.965f, 1, duration, Ease.CubicOut);
        return screenTransition = screen.FadeFrom(0, 1, duration, Ease.SineInOut);
    }

    public void CloseUIAnimated(double duration)
    {
        screen.Artwork.ZoomFrom(1, 0.98f, duration, Ease.SineIn);
        screenTransition = screen.FadeFrom(1, 0, duration, Ease.SineInOut).Then(CloseUI);
    }

    /// <summary>At once, even in the middle of a round.</summary>
    public void CloseUI()
    {
        if (screen == null)
            return;
        screenTransition?.Stop();
        SetAutoSpin(false);
        (screen.Active, seat.Camera.WorldHidden) = (false, false);
    }

    // the buttons

    public void OnSpinButtonPressed()
    {
        if (!CanPressSpin || seat.AwaitsChipShop)
            return;
        var bet = CurrentBet;
        if (!controller.CanSpin(bet))
        {
            SetAutoSpin(false);
            Vibrations.Light();
            seat.PromptChipShop(bet, () => IsReady && CurrentBet == bet);
            return;
        }
        controller.Spin(bet);
        if (controller.IsBusy)
            presentation.StartSpinPresentation(AutoSpin);
        else
            SetAutoSpin(false); // it could not be saved
    }

    public void OnBetIncrease() => ChooseBet(betIndex + 1);
    public void OnBetDecrease() => ChooseBet(betIndex - 1);

    /// <param name="index">A place among the bets on offer.</param>
    public void ChooseBet(int index)
    {
        if (!MayChoose || index == betIndex || index < 0 || index >= betOptions.Length)
            return;
        var previous = CurrentBet;
        betIndex = index;
        Deeds.Tell(new StakeChanged(controller.MachineId, CurrentBet, CurrentBet - previous,
            previous < CurrentBet ? StakeChange.Increase : StakeChange.Decrease));
        ShowBet();
        screen.ChipSpend.PlayBetAdjustment(CurrentBet - previous);
    }

    public void ToggleAuto() => SetAutoSpin(!AutoSpin && !seat.AwaitsChipShop);

    /// <summary>A round that is under way is shown and paid first.</summary>
    public void OnExitButtonPressed()
    {
        SetAutoSpin(false);
        exitRequested = true;
    }

    void SetAutoSpin(bool enabled)
    {
        if (enabled == AutoSpin)
            return;
        (AutoSpin, nextAutoSpinTime) = (enabled, App.Real.Now + FirstAutoSpinDelay);
        screen.AutoStopArt.Active = enabled;
        Deeds.Tell(new AutoSpinChanged(controller.MachineId, enabled));
    }

    protected override void Update()
    {
        if (!IsOpen)
            return;
        seat.Camera.WorldHidden = !IsTransitioning && !seat.ChipShopOpen;
        if (exitRequested && IsInFront && !controller.IsBusy)
            Owner.ExitInteraction();
        if (screen.Bet.Bet != CurrentBet)
            ShowBet();
        if (IsWelcome || !IsInFront)
            SetAutoSpin(false);
        if (AutoSpin && IsReady && App.Real.Now >= nextAutoSpinTime)
            SpinByItself();
        UpdateAffordabilityHint();
    }

    void SpinByItself()
    {
        nextAutoSpinTime = App.Real.Now + AutoSpinGap;
        if (controller.CanSpin(CurrentBet))
            OnSpinButtonPressed();
        else
            SetAutoSpin(false);
    }

    void ShowBet()
    {
        screen.Bet.ChangeTo(CurrentBet);
        screen.Jackpots.Refresh(controller, CurrentBet);
    }

    void UpdateAffordabilityHint()
    {
        if (IsWelcome)
            screen.Hint.ShowWelcome(controller.IsWelcomeRound ? CasinoWelcomeSpins.CurrentRound : CasinoWelcomeSpins.CompletedSpins);
        else
            screen.Hint.ShowShortfall(controller.IsBusy ? 0 : ChipShortfall, reserved: Chips >= CurrentBet);
    }
}
