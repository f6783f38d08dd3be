using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// One reel. It spins with random symbols, then slows down and stops on those of the round. During hold-and-win, each free cell spins
/// separately.
/// </summary>
public sealed class ReelView : Element
{
    public const float Breadth = 190.5f, Pitch = 153.6f;
    public const float SpinCycleInterval = 0.18f;
    public const float StopDuration = BrakeTime + BounceTime;

    const int Rows = SlotGrid.RowCount;
    const float RunUpTime = 0.28f, BrakeTime = 0.62f, BounceTime = 0.14f;
    const float FirstSpeed = 0.8f, FullSpeed = 2 / SpinCycleInterval; // symbols per second

    readonly int reelIndex;
    readonly SlotMachineConfig config;
    readonly Chance visualRandom = Game.App.Random("reels");
    readonly Element strip;
    readonly SlotSymbolView incoming;
    readonly SlotSymbolView[] rows = new SlotSymbolView[Rows];
    readonly BonusCell[] bonusCells = new BonusCell[Rows];
    Routine? spinRoutine;
    float phase, stripIntensity;

    public ReelView(int reelIndex, SlotMachineConfig config) : base($"Reel {reelIndex + 1}")
    {
        this.reelIndex = reelIndex;
        this.config = config;
        Clips = true;
        strip = Add(new Element());
        incoming = strip.Add(new SlotSymbolView { Active = false }).Put(0, -Pitch, Breadth, Pitch);
        for (var row = 0; row < Rows; row++)
        {
            rows[row] = strip.Add(new SlotSymbolView()).Put(0, row * Pitch, Breadth, Pitch);
            bonusCells[row] = Add(new BonusCell(rows[row], config.SymbolsOf(SlotSymbolTier.Money))).Put(0, row * Pitch, Breadth, Pitch);
        }
    }

    /// <summary>The reel's cells, from the top.</summary>
    public IReadOnlyList<SlotSymbolView> Cells => rows;
    public bool IsAnimating => spinRoutine is { IsDone: false } || Array.Exists(bonusCells, cell => cell.Running);

    /// <summary>How fast the reel spins, from 0 to 1.</summary>
    public float SpinSoundIntensity =>
        stripIntensity + (bonusCells[0].SoundIntensity + bonusCells[1].SoundIntensity + bonusCells[2].SoundIntensity) / Rows;

    /// <summary>How far a reel has moved past its final position during the bounce. The largest value is about 0.6.</summary>
    /// <param name="share">The share of the bounce that is over.</param>
    public static float Bounce(float share) => (1 - share) * MathF.Sin(MathF.PI * share);

    public void PlaySpin()
    {
        StopSpin();
        ClearMarks();
        spinRoutine = Run(Spin());
    }

    /// <param name="onLanded">Called when the symbols have arrived, before they bounce.</param>
    public void StopWithResult(SlotGrid grid, Action onLanded)
    {
        spinRoutine?.Stop();
        spinRoutine = Run(Brake(grid, onLanded));
    }

    /// <summary>Stops at once, with the symbols that are shown now. Empty cells get a plain symbol.</summary>
    public void StopSpin()
    {
        spinRoutine?.Stop();
        phase = 0;
        stripIntensity = 0;
        incoming.Active = false;
        Shift(0);
        for (var row = 0; row < Rows; row++)
        {
            bonusCells[row].Cancel();
            rows[row].SetSymbol(rows[row].CurrentSymbol ?? IdleSymbol(row));
        }
    }

    /// <summary>Removes the marks of winning and locked cells.</summary>
    public void ClearMarks()
    {
        foreach (var cell in rows)
        {
            cell.SetWinHighlighted(false);
            cell.SetLocked(false);
        }
    }

    /// <summary>Shows the state of hold-and-win: money symbols land or stay locked, and all other cells spin.</summary>
    public void ShowBonus(SlotGrid grid)
    {
        for (var row = 0; row < Rows; row++)
        {
            if (grid.Get(reelIndex, row) is not { IsMoney: true } money)
                bonusCells[row].Begin();
            else if (bonusCells[row].Running)
                bonusCells[row].Land(money);
            else
                rows[row].SetLocked(true);
        }
    }

    /// <summary>Stops the cells without a money symbol. They show what they showed before hold-and-win.</summary>
    public void FinishBonus()
    {
        for (var row = 0; row < Rows; row++)
            bonusCells[row].Land(bonusCells[row].IdleSymbol ?? IdleSymbol(row));
    }

    SlotSymbolDefinition IdleSymbol(int row)
    {
        var characters = config.SymbolsOf(SlotSymbolTier.Character);
        return characters[(2 * reelIndex + 3 * row) % characters.Length];
    }

    IEnumerator<Wait> Spin()
    {
        incoming.Active = true;
        incoming.SetSymbol(visualRandom.Pick(config.symbols));
        for (var elapsed = 0f; ; elapsed += Clock.Delta)
        {
            var speed = Geometry.Lerp(FirstSpeed, FullSpeed, Geometry.Smooth(MathF.Min(elapsed / RunUpTime, 1)));
            stripIntensity = speed / FullSpeed;
            for (phase += speed * Clock.Delta; phase >= 1; phase--)
                MoveDown(visualRandom.Pick(config.symbols));
            Shift(phase);
            yield return Wait.Frame;
        }
    }

    // Four more symbols move in: the one that is already on its way, then the three of the result, from the bottom up.
    IEnumerator<Wait> Brake(SlotGrid grid, Action onLanded)
    {
        var (travel, crossed) = (Rows + 1 - phase, 0);
        for (var elapsed = 0f; crossed <= Rows;)
        {
            elapsed = MathF.Min(elapsed + Clock.Delta, BrakeTime);
            var left = 1 - elapsed / BrakeTime;
            var place = Rows + 1 - left * left * travel;
            stripIntensity = MathF.Min(2 * left * travel / BrakeTime / FullSpeed, 1);
            while (crossed < (int)place)
                MoveDown(++crossed <= Rows ? grid.Get(reelIndex, Rows - crossed) : null);
            Shift(place - crossed);
            if (crossed <= Rows)
                yield return Wait.Frame;
        }
        phase = 0;
        stripIntensity = 0;
        incoming.Active = false;
        onLanded();
        yield return Wait.For(strip.Tween("bounce", BounceTime, share => Shift(0.045f * Bounce(share))).Ease(Ease.Linear));
    }

    /// <summary>Moves every symbol down by one cell.</summary>
    void MoveDown(SlotSymbolDefinition? next)
    {
        for (var row = Rows - 1; row >= 0; row--)
            rows[row].SetSymbol((row > 0 ? rows[row - 1] : incoming).CurrentSymbol);
        incoming.SetSymbol(next);
    }

    void Shift(float cells) => strip.Position = new(0, cells * Pitch, 0);
}
