using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The owner's gift to the player: 300 chips for three spins with fixed results. The story chooses the machine and allows each spin.
/// The progress is saved, so a spin that has taken its stake always pays, even after a crash.
/// </summary>
public static class CasinoWelcomeSpins
{
    public const int SpinCount = 3; // the owner says "three" in his lines, and has a line for each spin
    public const float Bet = 100, WelcomeChips = SpinCount * Bet;

    const string Prefix = "CasinoIntro.Welcome.v1.";
    public const string GrantedKey = Prefix + "Granted", StartedKey = Prefix + "Started", CompletedKey = Prefix + "Completed";

    /// <summary>Raised when a spin begins, with its index from 0.</summary>
    public static Signal<int> RoundStarted { get; private set; } = new();
    /// <summary>Raised when a spin has been shown and paid. The payout is in chips.</summary>
    public static Signal<(int Round, float Payout)> RoundCompleted { get; private set; } = new();

    static SlotMachineController? ActiveController { get => field.Alive(); set; }
    public static bool IsActive => ActiveController != null;
    /// <summary>True while the story allows the next spin.</summary>
    public static bool InputReady { get; private set; }

    public static bool WasGranted => Game.Store.Get(GrantedKey, false);
    public static int CompletedSpins => Game.Store.Get(CompletedKey, 0, 0, SpinCount);
    public static bool IsComplete => CompletedSpins == SpinCount;
    public static int CurrentRound => Math.Max(StartedSpins - 1, 0);
    /// <summary>Chips that are kept for the remaining welcome spins. The player can't use them for anything else.</summary>
    public static float ReservedChips => WasGranted ? Bet * (SpinCount - StartedSpins) : 0;

    static int StartedSpins => Game.Store.Get(StartedKey, 0, 0, SpinCount);

    public static void ResetStatics()
    {
        ActiveController = null;
        InputReady = false;
        RoundStarted = new();
        RoundCompleted = new();
    }

    public static double SpendableChips(double balance) => Math.Max(0, balance - ReservedChips);
    public static int Multiplier(int round) => round switch { 0 => 8, 2 => 12, _ => 0 };
    public static float Payout(int round) => Multiplier(round) * Bet;
    /// <summary>The payout of this round and all later ones, in chips.</summary>
    public static float PayoutsFrom(int round) => Enumerable.Range(round, SpinCount - round).Sum(Payout);

    // For the story.

    /// <summary>Gives the player the 300 chips, but only once. Returns false if there is no balance to add them to yet.</summary>
    public static bool GrantWelcomeChips()
    {
        if (WasGranted || SimulationGameComponents.Active?.chipManager is not { } chips)
            return WasGranted;
        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Set(GrantedKey, true);
        chips.IncreaseCurrencyAndSave(WelcomeChips, "casino_owner_welcome");
        return true;
    }

    public static bool BeginWelcome(SlotMachineController controller)
    {
        if (controller.IsBusy || IsActive && !IsBound(controller) || WelcomeScript.Build(controller.Config, 0) == null ||
            !GrantWelcomeChips())
            return false;
        RecoverPendingReward();
        ActiveController = controller;
        SetInputReady(false);
        return true;
    }

    public static void SetInputReady(bool ready) => InputReady = ready && IsActive && !IsComplete;

    public static void EndWelcome()
    {
        ActiveController = null;
        SetInputReady(false);
    }

    /// <summary>Pays a spin that was interrupted after its stake had been taken.</summary>
    public static void RecoverPendingReward()
    {
        if (ActiveController is { IsBusy: true })
            return;
        while (CompletedSpins < StartedSpins)
            Settle(CompletedSpins);
        CasinoCashPayout.FlushPending();
    }

    /// <summary>For players who skip the story: gives them the whole gift, and marks it as given in the same write.</summary>
    public static void CompleteMissedIntroRewards()
    {
        using var _ = StationPreferenceBatch.Begin();
        if (!GrantWelcomeChips())
            SavedMoney.Write(CurrencyBaseManager.ChipsKey, SavedMoney.Read(CurrencyBaseManager.ChipsKey) + Money.Cents(WelcomeChips));
        var owed = PayoutsFrom(CompletedSpins);
        Game.Store.Set(GrantedKey, true);
        Game.Store.Set(StartedKey, SpinCount);
        Game.Store.Set(CompletedKey, SpinCount);
        CasinoCashPayout.Credit(owed);
        StationPreferenceBatch.Save();
    }

    // For the slot machine.

    public static bool IsBound(SlotMachineController controller) => ActiveController == controller;

    public static bool CanSpin(SlotMachineController controller, float bet) =>
        IsBound(controller) && InputReady && !IsComplete && bet == Bet && StartedSpins == CompletedSpins;

    /// <summary>Takes the stake for the next spin. Returns false if no spin is allowed now, or if the chips are missing.</summary>
    public static bool TryCommitSpin(SlotMachineController controller, out int round)
    {
        round = CompletedSpins;
        if (!CanSpin(controller, Bet) || The.Chips.currencyAmount < Bet)
            return false;
        using (StationPreferenceBatch.Begin())
        {
            Game.Store.Set(StartedKey, round + 1);
            The.Chips.IncreaseCurrencyAndSave(-Bet, "casino_owner_welcome_spin");
            StationTaskProgress.Record(GameTaskTypes.TaskType.CasinoSlotSpin, 1);
            StationPreferenceBatch.Save();
        }
        InputReady = false;
        RoundStarted.Raise(round);
        return true;
    }

    public static void Settle(int round)
    {
        if (round != CompletedSpins || round >= StartedSpins)
            return;
        using var _ = StationPreferenceBatch.Begin();
        Game.Store.Set(CompletedKey, round + 1);
        CasinoCashPayout.Credit(Payout(round));
        StationPreferenceBatch.Save();
    }

    public static void NotifyPresentationCompleted(int round) => RoundCompleted.Raise((round, Payout(round)));
}
