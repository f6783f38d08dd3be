using System.Numerics;
using Tollaven.Engine;
using static Tollaven.TableStyle;

namespace Tollaven;

/// <summary>A table's screen: result and wallets at the top, chips and buttons at the bottom, and the felt in between.</summary>
public abstract class TableHUD : Canvas
{
    static readonly Vector2 least = new(1060, 900); // in a narrower layout, the buttons' texts wouldn't fit

    protected static readonly Edges AroundTable = new(8, 136, 8, 168);

    /// <summary>Drawn behind header and footer. It holds everything that is shown over the table itself, such as amounts.</summary>
    protected readonly Element overTable;
    protected readonly Element header, footer;
    protected readonly ResultPlate result;
    protected readonly TableWallets wallets;
    protected readonly Label status;
    protected readonly TableChipButton[] chips;

    readonly TableGame game;
    readonly string title;
    readonly Element controls, chipRow;
    readonly Label stake;

    /// <param name="dealer">The file name of the dealer's portrait.</param>
    protected TableHUD(TableGame game, string title, string dealer, Action<int> chipClicked) : base(title + " HUD")
    {
        this.game = game;
        this.title = title;
        Level = CanvasLevels.CasinoGames;
        Reference = least;
        Whole = true;
        Verbatim = true;
        Hit = Hit.Shield;
        Active = false;
        overTable = Add(new Element("Table"));
        controls = Add(new Element("Controls") { Margin = new(12, 8) });

        header = controls.Add(Plate(Shell, "Header"));
        header.Anchor = Anchor.TopSide;
        header.Height = 124;
        header.Hit = Hit.Shield;
        header.Add(new TableButton("EXIT", Red, "back", game.Exit, () => game.CanBet) { Margin = new(10, 6, 4, 8) }).Span(0, 0, 0.085f, 1);
        result = header.Add(new ResultPlate(dealer));
        wallets = header.Add(new TableWallets(() => game.Seat.IsInFront));

        footer = controls.Add(Plate(Shell, "Betting controls"));
        footer.Anchor = Anchor.BottomSide;
        footer.Height = 156;
        footer.Hit = Hit.Shield;
        status = footer.Add(new Label("", Words(22, Muted), "Status"));
        chipRow = footer.Add(new Element("Chip selection")).Span(0.016f, 0.24f, 0.385f, 0.96f);
        chips = new TableChipButton[CasinoChipVisuals.Denominations.Length];
        foreach (var i in Enumerable.Range(0, chips.Length))
        {
            chips[i] = chipRow.Add(new TableChipButton(i, () => chipClicked(i), () => game.CanBet))
                .Span((float)i / chips.Length, 0, (i + 1f) / chips.Length, 1);
        }
        var total = footer.Add(Plate(Paper, "Total bet")).Span(0.397f, 0.26f, 0.522f, 0.93f);
        total.Add(new Label("TOTAL BET", Words(18, Muted))).Span(0, 0.04f, 1, 0.38f);
        stake = total.Add(new Label("", Words(36, WalletInk))).Span(0.05f, 0.35f, 0.95f, 0.98f);
        Add(new EachFrame(Refresh));
    }

    /// <summary>Returns the part of the window between header and footer, in pixels.</summary>
    public static Rect TableViewport(Vector2 window)
    {
        var scale = MathF.Min(window.X / least.X, window.Y / least.Y);
        return new Rect(0, 0, window.X / scale, window.Y / scale).Inside(AroundTable).Transformed(Matrix3x2.CreateScale(scale));
    }

    /// <summary>Adds a button to a row of the footer. Left and right are shares of the row's width.</summary>
    protected static TableButton Place(TableButton button, Element row, float left, float right)
    {
        button.Margin = new(3, 0);
        return row.Add(button).Span(left, 0.26f, right, 0.93f);
    }

    /// <summary>Called in every frame. Updates what the screen shows of the game.</summary>
    protected virtual void Refresh()
    {
        status.Text = game.Status;
        stake.Show($"{game.Stake:N0}");
        chipRow.Opacity = game.CanBet ? 1 : 0.68f;
        wallets.Short = result.IsWarning;
    }

    public void ShowEntrance()
    {
        ShowTitle();
        void Enter(float share) => footer.Position = new(0, 150 * (1 - share), 0);
        Enter(0);
        controls.FadeFrom(0, 1, 0.4);
        footer.Tween("entrance", 0.35, Enter).Ease(Ease.CubicOut);
    }

    public void ShowTitle() => result.Say(title, Cream, Teal);

    public void BetPlaced()
    {
        result.DropWarning();
        stake.Zoom = 1;
        stake.Punch(0.16f, 0.3);
    }

    public void ShowInsufficientChips(float missing)
    {
        result.Warn($"NOT ENOUGH CHIPS\n<size=70%>NEED {StationCurrencyFormatter.Amount(missing)} MORE</size>");
        wallets.ShakeChips();
    }
}
