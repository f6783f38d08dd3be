using Tollaven.Engine;

namespace Tollaven;

/// <summary>Opens and closes a machine's screen, and handles its buttons: the bet, spinning, auto spin and leaving.</summary>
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
    /// <summary>Null while the screen is closed.</summary>
    public SlotScreen? Screen => IsOpen ? screen : null;

    public bool IsOpen => screen is { IsActive: true };
    bool IsTransitioning => screenTransition is { IsDone: false };
    /// <summary>True if the screen has fully opened and no shop or window covers it.</summary>
    public bool IsInFront => IsOpen && !IsTransitioning && seat.IsInFront;
    public bool AutoSpin { get; private set; }

    public float CurrentBet => IsWelcome ? CasinoWelcomeSpins.Bet : betOptions[betIndex];
    /// <summary>True if the spin button can be pressed. It opens the chip shop if the player has too few chips.</summary>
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

    // Opening and closing.

    public Tween OpenUIAnimated(double duration)
    {
        // Only made now, because the player never uses most of the machines.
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

    /// <summary>Closes the screen at once. If a round is under way, it still ends and pays.</summary>
    public void CloseUI()
    {
        if (screen == null)
            return;
        screenTransition?.Stop();
        SetAutoSpin(false);
        (screen.Active, seat.Camera.WorldHidden) = (false, false);
    }

    // The buttons.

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
            SetAutoSpin(false); // the round couldn't be saved
    }

    public void OnBetIncrease() => ChooseBet(betIndex + 1);
    public void OnBetDecrease() => ChooseBet(betIndex - 1);

    /// <param name="index">An index into <see cref="betOptions"/>. Other values are ignored.</param>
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

    /// <summary>Lets the player leave. If a round is under way, it is shown and paid first.</summary>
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
            ContinueAutoSpin();
        UpdateAffordabilityHint();
    }

    void ContinueAutoSpin()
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
