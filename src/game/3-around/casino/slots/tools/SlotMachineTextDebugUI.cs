#if !SHIPPED
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A window for tuning a machine. It spins at a fixed bet and lists everything that happens as text.</summary>
public sealed class SlotMachineTextDebugUI : StationWindow
{
    const float BetAmount = SlotMachineDebugHarness.BetAmount, DebugAddChipsAmount = 1_000_000;
    const int MostLines = 40;

    readonly SlotMachineController controller;
    readonly Label resultText;
    readonly List<string> log = [];

    public SlotMachineTextDebugUI(SlotMachineController controller) : base("slot_text", "", new(1300, 1100))
    {
        this.controller = controller;
        Verbatim = true;
        var style = new TextStyle(StationUITheme.BodyFont, 19) { Colour = StationUITheme.Ink, Across = Align.Start, Down = Align.End };
        resultText = Content.Add(new Label("", style) { Grow = 1 });
        var spinButton = new StationButton("Spin", Style.Buy, OnSpinPressed) { Width = 300 };
        var addChipsButton = new StationButton("Add chips", Style.Secondary, OnAddChipsPressed) { Width = 300 };
        Content.Add(new Row { Height = 80, Gap = 20, Content = { spinButton, addChipsButton } });
        Add(new EachFrame(() => spinButton.Disabled = !controller.CanSpin(BetAmount)));

        controller.OnSpinResult.Add(HandleSpinResult);
        controller.OnPaylineWinsEvaluated.Add(lines => HandlePaylineWins(lines.Wins, lines.Total));
        controller.OnHoldAndWinTriggered.Add(_ => Append(">>> HOLD & WIN TRIGGERED <<<"));
        controller.OnHoldAndWinRespinStep.Add(respin =>
            Append($"  respin — locked {respin.locked.Count}/15, respins left {respin.remaining}"));
        controller.OnHoldAndWinResolved.Add(HandleHoldAndWinResolved);
        controller.OnJackpotPoolsUpdated.Add(RefreshJackpotLine);
    }

    static string Chips(double amount) => StationCurrencyFormatter.Amount(amount);

    protected override void Opened() => RefreshJackpotLine();

    void OnSpinPressed()
    {
        Append($"--- SPIN (bet {Chips(BetAmount)}, chips {Chips(The.Chips.currencyAmount)}) ---");
        controller.Spin(BetAmount);
    }

    void OnAddChipsPressed()
    {
        The.Chips.IncreaseCurrencyAndSave(DebugAddChipsAmount);
        Append($"+{Chips(DebugAddChipsAmount)} chips (debug top-up). Chips now: {Chips(The.Chips.currencyAmount)}");
    }

    void HandleSpinResult(SlotGrid grid)
    {
        foreach (var row in SlotGrid.Cells.GroupBy(cell => cell.Row))
            Append(string.Concat(row.Select(cell => (grid.Get(cell.Reel, cell.Row)?.id ?? "-").PadRight(15))));
    }

    void HandlePaylineWins(List<PaylineWin> wins, float total)
    {
        foreach (var win in wins)
            Append($"  {win.paylineId}: {win.symbolId} x{win.matchCount} = {Chips(win.payout)}");
        Append(wins.Count == 0 ? "No line win." : $"Line win total: {Chips(total)}");
    }

    void HandleHoldAndWinResolved(HoldAndWinResult result)
    {
        Append($"Hold & Win resolved: cash {Chips(result.totalCash)}");
        foreach (var (tier, amount) in result.jackpotsWon)
            Append($"  JACKPOT {tier}: {Chips(amount)}");
        Append($"Feature total: {Chips(result.totalFeatureWin)}");
        Append($"Chips now: {Chips(The.Chips.currencyAmount)}");
    }

    void RefreshJackpotLine() => Append("[Jackpots] " +
        string.Join(" | ", JackpotLadder.Tiers.Reverse().Select(tier => $"{tier} {Chips(controller.GetJackpotAmount(tier, BetAmount))}")));

    void Append(string line)
    {
        if (!IsOpen)
            return;
        log.Add(line);
        if (log.Count > MostLines)
            log.RemoveAt(0);
        resultText.Text = string.Join('\n', log);
    }
}
#endif
