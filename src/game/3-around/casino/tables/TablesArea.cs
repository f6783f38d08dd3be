/*
 * Declares the key bindings and debug options of both tables. Each binding names the place where
 * it applies, which lets one key serve twice: S is the area below in roulette and stand in
 * blackjack.
 */
namespace Tollaven;

/// <summary>The casino's roulette and blackjack.</summary>
public sealed class TablesArea : Area
{
    const string Tables = "a table", Roulette = "roulette", Blackjack = "blackjack";

    /// <summary>
    /// The number keys follow the list of chip values: index 0 gets 1 and Keypad 1, and a further
    /// value would add a further key.
    /// </summary>
    public override KeyBinding[] Keys =>
    [
        .. Enumerable.Range(0, CasinoChipVisuals.Denominations.Length)
            .Select(index => new KeyBinding(TableChipButton.KeyOf(index), $"{index + 1}", $"Keypad {index + 1}") { In = Tables }),
        new("clear bets", "C") { In = Tables },
        new("repeat bets", "R") { In = Tables },
        new("start round", "Space") { In = Tables },

        new("bet view", "V") { In = Roulette },
        new("undo bet", "U", "Backspace") { In = Roulette },
        new("area above", "W", "Up") { In = Roulette },
        new("area to the left", "A", "Left") { In = Roulette },
        new("area below", "S", "Down") { In = Roulette },
        new("area to the right", "D", "Right") { In = Roulette },

        new("hit", "H") { In = Blackjack },
        new("stand", "S") { In = Blackjack },
        new("double", "D") { In = Blackjack },
        new("split", "P") { In = Blackjack },
    ];

    /// <summary>
    /// Played is cast to the game in question, so an option shows null and ignores input unless the
    /// player sits at that table.
    /// </summary>
    public override DebugOption[] DebugOptions =>
    [
        new("Casino", "ball")
        {
            // Fractions are cut off and the result is clamped to the pockets, so -3 becomes 0.
            Title = "Roulette: next number",
            Value = () => (TableGame.Played as RouletteGame)?.NextNumber,
            SetNumber = number => (TableGame.Played as RouletteGame)?.NextNumber = Math.Clamp((int)number, 0, RouletteBets.Pockets - 1),
        },
        new("Casino", "cards")
        {
            Title = "Blackjack: next cards (A,9,K,7)",
            Value = () => (TableGame.Played as BlackjackGame)?.NextCards,
            Set = ranks => (TableGame.Played as BlackjackGame)?.NextCards = ranks,
        },
    ];
}
