using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

public sealed class RouletteHUD : TableHUD
{
    readonly RouletteGame game;
    readonly RouletteBoard bettingBoard;
    readonly TableButton view;
    readonly Label chipSelection;
    readonly (RouletteBets.Area Area, Label Label)[] stakes;

    public RouletteHUD(RouletteGame game) : base(game, "ROULETTE", "croupier", game.SelectChip)
    {
        this.game = game;
        overTable.Add(new RouletteTableInput(game));
        stakes = [.. RouletteBets.Areas.Select(area => (area, overTable.Add(new Label("", Stake(18)) { Size = new(100, 28) })))];
        bettingBoard = overTable.Add(new RouletteBoard(game, AroundTable));

        view = new("BET VIEW", SeaGreen, "bet view", game.ToggleCloseUp, () => game.CanBet) { Margin = new(4, 6, 4, 8) };
        header.Add(view).Span(0.095f, 0, 0.245f, 1);
        result.Span(0.27f, 0.1f, 0.6f, 0.9f);

        chipSelection = footer.Add(new Label("", Words(20, Muted) with { Across = Align.Start })).Span(0.022f, 0.04f, 0.2f, 0.22f);
        footer.Add(KeyHint()).Span(0.2f, 0.04f, 0.47f, 0.22f);
        status.Span(0.47f, 0.04f, 0.978f, 0.22f).Style = status.Style with { Across = Align.End };
        Colour plain = new(0.23f, 0.53f, 0.46f);
        bool HasBets() => game.CanBet && game.Stake > 0;
        Place(new("UNDO", plain, "undo bet", game.Undo, HasBets), footer, 0.535f, 0.627f);
        Place(new("CLEAR", plain, "clear bets", game.ClearBets, HasBets), footer, 0.63f, 0.722f);
        Place(new("REPEAT", plain, "repeat bets", game.Repeat, () => game.CanRepeat), footer, 0.725f, 0.825f);
        Place(new("SPIN", Green, "start round", game.Spin, () => game.CanStartRound, 36) { StartsRound = true }, footer, 0.838f, 0.986f);
    }

    static Row KeyHint()
    {
        var row = new Row("Keys") { Gap = 5 };
        foreach (var (action, _) in RouletteTableInput.Steps)
            row.Add(new KeyCap(action));
        row.Add(new Label("AIM", Words(18, Muted)) { Margin = new(2, 0, 12, 0) });
        row.Add(new KeyCap("interact"));
        row.Add(new Label("BET", Words(18, Muted)) { Margin = new(2, 0, 0, 0) });
        return row;
    }

    protected override void Refresh()
    {
        base.Refresh();
        if (game.ShowBettingBoard && !bettingBoard.Active)
            bettingBoard.FadeFrom(0, 1, 0.22);
        bettingBoard.Active = game.ShowBettingBoard;
        game.Seat.Camera.WorldHidden = bettingBoard is { Active: true, Opacity: 1 } && Opacity == 1;
        view.Label.Text = bettingBoard.Active ? "TABLE VIEW" : "BET VIEW";
        chipSelection.Show($"CHIP VALUE  ·  {game.SelectedValue:N0}");
        for (var i = 0; i < chips.Length; i++)
            chips[i].Selected = i == game.DenominationIndex;
        foreach (var (area, label) in stakes)
            ShowStake(area, label);
    }

    void ShowStake(RouletteBets.Area area, Label label)
    {
        if (!game.Totals.TryGetValue(area.Id, out var total))
        {
            label.Active = false;
            return;
        }
        // Amounts next to each other would overlap, so every other column shows its amounts below the chips.
        var (middle, step) = (area.Bounds.Centre, area.Bounds.Width);
        bool IsStaked(float x) => RouletteBets.At(x, middle.Y) is { } beside && game.Totals.ContainsKey(beside.Id);
        var below = area.IsStraight && (area.Id + 2) / 3 % 2 == 0 && (IsStaked(middle.X - step) || IsStaked(middle.X + step));
        label.Show($"{total:N0}");
        label.Follow(game.Node.ToWorld(RoulettePrint.BoardPoint(middle + new Vector2(0, below ? -0.085f : 0.037f), 1.104f)));
    }

    public void BeginSpin()
    {
        result.Say("GOOD LUCK!", Gold, Teal);
        result.Pulse();
    }

    public void ShowResult(int number, float payout)
    {
        // Without a colour of its own, the number would read like an amount, as in "1 win".
        var pocket = number == 0 ? "#7BE37B" : RouletteBets.IsRed(number) ? "#FF7A66" : "#FFFFFF";
        result.Say($"<color={pocket}>{number}</color>" + (payout > 0 ? "  WIN " + CasinoCashPayout.FormatWin(payout) : "  NO WIN"),
            payout > 0 ? Gold : Cream, Teal);
        result.Punch();
    }

    /// <summary>Makes banknotes fly from the winning stacks into the wallet.</summary>
    public IEnumerator<Wait> FlyCashToWallet(IEnumerable<Vector3> origins)
    {
        Vector3[] first = [.. origins.Take(8)];
        return wallets.FlyCashToWallet(first, Math.Clamp(8 * first.Length, 24, 56));
    }
}
