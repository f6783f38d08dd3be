using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What roulette and blackjack have in common: sitting down and getting up, the view on the felt, and paying for a bet.</summary>
/// <param name="machine">The game's name in the reports.</param>
public abstract class TableGame(string machine) : Component, ICasinoGame
{
    public const int MaxStake = 100_000;

    protected static readonly int LeastBet = CasinoChipVisuals.Denominations[0];

    protected readonly CasinoTaskRound taskProgress = new();
    TableHUD? screen;
    Vector2 fittedTo;
    bool flightBlocks;

    /// <summary>The table the player sits at.</summary>
    public static TableGame? Played => CasinoSeat.Taken?.Get<TableGame>();

    public CasinoSeat Seat { get; } = new(machine);
    public bool IsOpen => Seat.IsTaken;
    public string Status { get; protected set => field = KeyNames.Fit(value); } = "";
    /// <summary>All chips on the felt.</summary>
    public abstract int Stake { get; }
    /// <summary>No round is under way.</summary>
    public abstract bool IsBetting { get; }

    public bool CameraMoving => flightBlocks && Seat.Camera.IsMoving;
    public bool CanBet => IsOpen && IsBetting && !CameraMoving && Seat.IsInFront;
    bool NeedsChipShop => Stake == 0 && CasinoSeat.NeedsChipShop(LeastBet);
    /// <summary>Without a bet, the same button leads to the chip shop.</summary>
    public bool CanStartRound => CanBet && (Stake > 0 || NeedsChipShop);

    protected static double Spendable => CasinoWelcomeSpins.SpendableChips(The.Chips.currencyAmount);

    protected abstract TableFraming Framing { get; }
    /// <summary>What the status line says to whoever comes to the table.</summary>
    protected abstract string Welcome { get; }

    protected abstract TableHUD MakeScreen();
    /// <summary>The player has just sat down.</summary>
    protected virtual void Opened() { }
    /// <summary>Follows a window that changed its shape.</summary>
    protected abstract void Reframe();
    /// <summary>Pays what the journal says the table owes.</summary>
    protected abstract void SettleJournal();
    /// <summary>Stops the round and empties the felt; no chips move.</summary>
    protected abstract void Sweep();
    public abstract void ClearBets();

    public virtual void BeginAmbientSpin(float duration) { }

    protected override void Created() => Add(Seat).ChipShopClosed.Add(() => Status = Welcome);

    public void Open()
    {
        if (!Seat.Take())
            return;
        Opened();
        Deeds.Tell(new TableStageChanged("betting"));
        Status = Welcome;
        screen ??= Add(MakeScreen());
        Seat.Show(screen, machine);
        screen.ShowEntrance();
        MoveCamera(1.05);
    }

    public void Exit()
    {
        if (!CanBet)
            return;
        ClearBets();
        ReleaseSession();
    }

    // Whoever quits finds his round settled at the next start.
    protected override void Disabled()
    {
        if (!IsOpen)
            return;
        if (!App.IsQuitting)
            SettleJournal();
        ReleaseSession();
    }

    void ReleaseSession()
    {
        Sweep();
        taskProgress.End();
        Deeds.Tell(new CasinoRoundEnded(Completed: false));
        Deeds.Tell(new TableStageChanged(null));
        CasinoAudio.Stop(Node);
        Seat.Leave();
    }

    protected override void LateUpdate()
    {
        if (IsOpen && !Seat.ChipShopOpen && App.Size != fittedTo)
            Reframe();
    }

    /// <param name="blocking">Nothing can be played until it is there.</param>
    protected void MoveCamera(double seconds, bool blocking = true)
    {
        (flightBlocks, fittedTo) = (blocking || CameraMoving, App.Size);
        Seat.Camera.FlyTo(Framing.FitCamera(Node, App.Size, TableHUD.TableViewport(App.Size)), seconds);
    }

    /// <summary>True when a round can start. With nothing on the felt and too few chips for a bet, it offers their shop.</summary>
    protected bool HasBetToPlay()
    {
        if (!CanBet || Seat.AwaitsChipShop)
            return false;
        if (NeedsChipShop)
        {
            Vibrations.Warning();
            Seat.PromptChipShop(LeastBet, () => CanBet && Stake == 0);
        }
        return Stake > 0;
    }

    /// <summary>Takes chips for a bet, or says why not. The caller's batch saves them together with his journal.</summary>
    protected bool TakeChips(int amount)
    {
        if (Stake + amount > MaxStake)
        {
            Status = "MAXIMUM TOTAL BET: " + StationCurrencyFormatter.Amount(MaxStake);
            Vibrations.Light();
            return false;
        }
        if (amount <= Spendable)
        {
            The.Chips.IncreaseCurrencyAndSave(-amount, machine + "_bet");
            screen!.BetPlaced();
            Vibrations.Light();
            CasinoAudio.Play(Node, Sounds.rouletteChip);
            return true;
        }
        if (amount <= The.Chips.currencyAmount)
        {
            Status = "OWNER'S WELCOME CHIPS RESERVED · FINISH YOUR WELCOME GIFTS // CHIPS KEPT FOR YOUR WELCOME SPINS";
            Vibrations.Light();
            return false;
        }
        var missing = (float)Math.Ceiling(amount - Spendable);
        Deeds.Tell(new ChipsFellShort(machine, missing));
        Status = $"NEED {StationCurrencyFormatter.Amount(missing)} MORE CHIPS";
        screen!.ShowInsufficientChips(missing);
        Vibrations.Warning();
        return false;
    }

    protected void TellMove(string move) => Deeds.Tell(new CasinoMove(machine, Stake, move));
    protected void TellStake(float change, StakeChange how, int? area = null) =>
        Deeds.Tell(new StakeChanged(machine, Stake, change, how, area));
}
