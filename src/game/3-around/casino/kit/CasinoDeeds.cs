namespace Tollaven;

// What the casino's games tell. Sums are chips, a machine is told by its name in the reports.

public readonly record struct CasinoGameOpened(string Machine);
public readonly record struct CasinoGameLeft(string Machine);
public readonly record struct ChipsFellShort(string Machine, float Missing);

/// <param name="Stake">What lies there afterwards.</param>
/// <param name="Area">The number of the roulette's area, if it was one alone.</param>
public readonly record struct StakeChanged(string Machine, float Stake, float Change, StakeChange How, int? Area = null);
public enum StakeChange { Increase, Decrease, Repeat, Undo, Clear }
public readonly record struct RouletteChipChosen(int Value);

/// <param name="Move">"spin", "deal", "hit" …</param>
public readonly record struct CasinoMove(string Machine, float Stake, string Move);
public readonly record struct AutoSpinChanged(string Machine, bool On);

/// <param name="Stage">"betting", "spinning" or "settling"; null when the table is left.</param>
public readonly record struct TableStageChanged(string? Stage);

public readonly record struct CasinoRoundBegan(string Machine, float Bet);
/// <summary>More lies in the pot than the round began with.</summary>
public readonly record struct CasinoPotGrew(float Stake);
/// <param name="Refund">Stakes that only came back.</param>
public readonly record struct CasinoRoundWon(float Win, float Refund = 0);
public readonly record struct HoldAndWinBegan(string Machine);
public readonly record struct JackpotWon(string Machine, JackpotTier Tier, float Win);
public readonly record struct HoldAndWinEnded(string Machine, float Win);
/// <summary>Told again of a round that is over, it means nothing.</summary>
/// <param name="Completed">False when the player left in the middle.</param>
/// <param name="Result">The winning number, or how the hands ended.</param>
public readonly record struct CasinoRoundEnded(bool Completed, object? Result = null);

/// <summary>A chapter of the owner's story has begun or, later, ended.</summary>
public readonly record struct CasinoChapterTold(string Chapter, bool Begins);
public readonly record struct CasinoStoryDeferred(string Reason);
public readonly record struct CasinoHintShown;
/// <param name="Answerable">The player need not hear him out.</param>
public readonly record struct OwnerLineBegan(string Line, bool Answerable);
public readonly record struct OwnerLineSaid;
public readonly record struct OwnerLineAnswered;

public readonly record struct CasinoEntered;
public readonly record struct CasinoExited;
