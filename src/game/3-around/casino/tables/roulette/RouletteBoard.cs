/*
 * Lays out one button for each entry of RouletteBets.Areas on a grid of 14 by 5 cells. A click
 * goes straight to RouletteGame.BetOnArea, and a callback in each cell reads the totals back every
 * frame, so the board keeps no bets of its own. It starts inactive, and nothing in the class
 * activates it.
 */
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>The bet view: shows the whole layout as large buttons and covers the table.</summary>
public sealed class RouletteBoard : Element
{
    /// <summary>
    /// One column for the zero, twelve for the numbers and one for the 2:1 bets. Three rows of
    /// numbers, then the dozens and the even-money bets.
    /// </summary>
    const int Columns = 14, Rows = 5;
    /// <summary>
    /// Share of the width left free at each side: Across(0) is 0.012 and Across(14) is 0.988.
    /// </summary>
    const float Side = 0.012f;

    public RouletteBoard(RouletteGame game, Edges around) : base("Betting board")
    {
        Hit = Hit.Shield;
        Active = false;
        Add(new Panel(new(0, new Coat(0, new Colour(0.1f, 0.25f, 0.22f))), "Betting backdrop"));
        var board = Add(Plate(Teal));
        board.Margin = around;
        foreach (var area in RouletteBets.Areas)
        {
            // The cases rely on their order, since each takes the Ids below its limit that are
            // left. Number 5 gets column 4 / 3 + 1 = 2 and row 2 - 4 % 3 = 1. Red, 45, gets column
            // 1 + 2 * 2 = 5 in row 4.
            var (column, row, wide, high) = area.Id switch
            {
                0 => (0, 0, 1, 3),
                < RouletteBets.FirstColumn => ((area.Id - 1) / 3 + 1, 2 - (area.Id - 1) % 3, 1, 1),
                < RouletteBets.FirstDozen => (13, area.Id - RouletteBets.FirstColumn, 1, 1),
                < RouletteBets.Low => (1 + 4 * (area.Id - RouletteBets.FirstDozen), 3, 4, 1),
                _ => (1 + 2 * (area.Id - RouletteBets.Low), 4, 2, 1),
            };
            board.Add(Cell(game, area)).Span(Across(column), (float)row / Rows, Across(column + wide), (float)(row + high) / Rows);
        }
        // Fills the corners below the zero and the 2:1 cells, where the last two rows have no
        // buttons.
        foreach (var column in (float[])[0.5f, Columns - 0.5f])
            board.Add(new PictureView(Fan) { Anchor = new(Across(column), 0.8f), Pivot = new(0.5f), Size = new(125, 75), Angle = -90 });
    }

    static float Across(float column) => Side + column / Columns * (1 - 2 * Side);

    static Button Cell(RouletteGame game, RouletteBets.Area area)
    {
        Colour colour = area.IsRed ? new(0.78f, 0.22f, 0.25f) : area.IsBlack ? new(0.16f, 0.24f, 0.25f) :
            area.Id == 0 ? new(0.18f, 0.61f, 0.38f) : new(0.19f, 0.45f, 0.36f);
        var cell = new Button(null, $"Bet area {area.Id}") { Margin = 1 };
        var face = cell.Add(Plate(colour));
        face.Radius = 13;
        var title = cell.Add(new Label(area.ShortLabel, WordsOn(colour, area.IsStraight ? 42 : 27)));
        var amount = cell.Add(new Label("", WordsOn(colour, 22) with { Colour = Gold }) { Anchor = Anchor.Bottom, Offset = new(0, -8) });
        cell.Add(new ButtonFeel(cell));
        cell.Clicked.Add(() => game.BetOnArea(area));
        // The total now in the label. The text is formatted again only when this changes, and 0
        // matches the empty label at the start.
        var shown = 0;
        cell.Add(new EachFrame(() =>
        {
            // An area without chips has no entry in Totals, so it reads as 0. Aiming takes
            // precedence over chips for the border.
            var (total, aimed) = (game.Totals.GetValueOrDefault(area.Id), game.Print.Aimed == area);
            if (total != shown)
                amount.Text = total > 0 ? CasinoChipBalanceHUD.FormatBalance(total) : "";
            shown = total;
            title.Span(0, 0.08f, 1, total > 0 ? 0.74f : 0.92f);
            face.Colour = aimed || cell.IsPointedAt ? colour.Mix(Colour.White, 0.18f) : colour;
            (face.Border, face.BorderWidth) = aimed ? (Colour.White, 6) : total > 0 ? (Gold, 4) : (TableStyle.Line, 1.5f);
        }));
        return cell;
    }
}
