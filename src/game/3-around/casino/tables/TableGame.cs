using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The base class of roulette and blackjack: taking and leaving the seat, moving the camera, and paying for bets.</summary>
/// <param name="machine">The game's name in the reports.</param>
public abstract class TableGame(string machine) : Component, ICasinoGame
{
    public const int MaxStake = 100_000;

    protected static readonly int LeastBet = CasinoChipVisuals.Denominations[0];

    protected readonly CasinoTaskRound taskProgress = new();
    TableHUD? screen;
    Vector2 fittedTo;
    bool flightBlocks;

    /// <summary>The table where the player sits, or null.</summary>
    public static TableGame? Played => CasinoSeat.Taken?.Get<TableGame>();

    public CasinoSeat Seat { get; } = new(machine);
    public bool IsOpen => Seat.IsTaken;
    public string Status { get; protected set => field = KeyNames.Fit(value); } = "";
    /// <summary>The sum of all bets on the felt, in chips.</summary>
    public abstract int Stake { get; }
    /// <summary>False while a round is running.</summary>
    public abstract bool IsBetting { get; }

    public bool CameraMoving => flightBlocks && Seat.Camera.IsMoving;
    public bool CanBet => IsOpen && IsBetting && !CameraMoving && Seat.IsInFront;
    bool NeedsChipShop => Stake == 0 && CasinoSeat.NeedsChipShop(LeastBet);
    /// <summary>True if the button that starts a round can be pressed. It opens the chip shop if the player can't afford any bet.</summary>
    public bool CanStartRound => CanBet && (Stake > 0 || NeedsChipShop);

    protected static double Spendable => CasinoWelcomeSpins.SpendableChips(The.Chips.currencyAmount);

    protected abstract TableFraming Framing { get; }
    /// <summary>The status line when the player sits down or comes back from the chip shop.</summary>
    protected abstract string Welcome { get; }

    protected abstract TableHUD MakeScreen();
    /// <summary>Called when the player sits down.</summary>
    protected virtual void Opened() { }
    /// <summary>Called when the window's size has changed, to fit the camera's view to it.</summary>
    protected abstract void Reframe();
    /// <summary>Pays everything that the table owes according to its journal.</summary>
    protected abstract void SettleJournal();
    /// <summary>Stops the round and clears the felt. It neither pays nor takes chips.</summary>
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

    // If the game is closing, the journal is kept, and the round is settled at the next start.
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

    /// <param name="blocking">True if the player can't play until the camera has arrived.</param>
    protected void MoveCamera(double seconds, bool blocking = true)
    {
        (flightBlocks, fittedTo) = (blocking || CameraMoving, App.Size);
        Seat.Camera.FlyTo(Framing.FitCamera(Node, App.Size, TableHUD.TableViewport(App.Size)), seconds);
    }

    /// <summary>Returns true if a round can start. If there is no bet and the player can't afford one, it offers the chip shop.</summary>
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

    /// <summary>
    /// Takes chips for a bet, or says in the status line why not. Call it in a batch that also saves the bet in the table's journal.
    /// </summary>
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
