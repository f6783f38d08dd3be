namespace Tollaven;

// The deeds of the casino. All amounts are in chips. "Machine" is the name of a game in the reports.

public readonly record struct CasinoGameOpened(string Machine);
public readonly record struct CasinoGameLeft(string Machine);
public readonly record struct ChipsFellShort(string Machine, float Missing);

/// <param name="Stake">The whole stake after the change.</param>
/// <param name="Area">The number of the area on the roulette table. Null if the change affects several areas, and in other games.</param>
public readonly record struct StakeChanged(string Machine, float Stake, float Change, StakeChange How, int? Area = null);
public enum StakeChange { Increase, Decrease, Repeat, Undo, Clear }
public readonly record struct RouletteChipChosen(int Value);

/// <param name="Move">For example "spin", "deal" or "hit".</param>
public readonly record struct CasinoMove(string Machine, float Stake, string Move);
public readonly record struct AutoSpinChanged(string Machine, bool On);

/// <param name="Stage">For example "betting" or "settling". Null when the player leaves the table.</param>
public readonly record struct TableStageChanged(string? Stage);

public readonly record struct CasinoRoundBegan(string Machine, float Bet);
/// <summary>The player has raised the stake during a round.</summary>
public readonly record struct CasinoPotGrew(float Stake);
/// <param name="Refund">Stakes that the player got back without a win.</param>
public readonly record struct CasinoRoundWon(float Win, float Refund = 0);
public readonly record struct HoldAndWinBegan(string Machine);
public readonly record struct JackpotWon(string Machine, JackpotTier Tier, float Win);
public readonly record struct HoldAndWinEnded(string Machine, float Win);
/// <summary>Safe to send twice: only the first one per round counts.</summary>
/// <param name="Completed">False if the player left before the end.</param>
/// <param name="Result">Roulette's winning number, or the outcomes of blackjack's hands.</param>
public readonly record struct CasinoRoundEnded(bool Completed, object? Result = null);

/// <summary>Sent when a chapter of the first visit's story begins, and again when it ends.</summary>
public readonly record struct CasinoChapterChanged(string Chapter, bool Begins);
public readonly record struct CasinoStoryDeferred(string Reason);
public readonly record struct CasinoHintShown;
/// <param name="Answerable">True if the player can answer before the owner has finished speaking.</param>
public readonly record struct OwnerLineBegan(string Line, bool Answerable);
public readonly record struct OwnerLineSaid;
public readonly record struct OwnerLineAnswered;

public readonly record struct CasinoEntered;
public readonly record struct CasinoExited;
