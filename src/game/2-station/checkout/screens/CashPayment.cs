using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The open drawer, from which the player counts out the change.</summary>
public sealed class CashPayment : PaymentScreen
{
    const int MostGiven = 30;

    /// <summary>How a note or coin looks in the drawer. Notes have no radius.</summary>
    sealed record Look(int Cents, Colour Top, Colour Foot, Colour Ink, float Radius = 0);

    static readonly Look[] looks =
    [
        new(5000, "#FF9A8A", "#D23A48", "#7E1424"), new(2000, "#9BE8A0", "#2C9A58", "#0E5230"), new(1000, "#FFD08A", "#E48A2A", "#84460A"),
        new(500, "#C9B2FF", "#7E58D0", "#3B2280"), new(100, "#BFE3F2", "#4C93B8", "#1B4E6C"),
        new(50, "#FFEA94", "#F4A91C", "#8F4C08", 35), new(25, "#FFEA94", "#F4A91C", "#8F4C08", 32),
        new(10, "#F6F2EA", "#B4AC9E", "#4A4034", 27),
        new(5, "#F6F2EA", "#B4AC9E", "#4A4034", 30), new(1, "#FFC9A0", "#C4703A", "#6E3210", 27),
    ];

    static readonly Finish
        drawer = new(24, new(0, "#08222E", "#7EB2B8"), new(3, "#1A4858", "#246070")),
        slot = new(13, new Coat(0, "#06222E", "#367684"));

    readonly List<int> given = [];
    readonly Button[] denominations = new Button[looks.Length];
    readonly Label total, received, sum, change, calculationLabel;
    readonly Panel plate;
    readonly StationButton accept, undo, clear;
    ChangeTray tray = null!;
    int due;

    public CashPayment() : base("Cash", Paper)
    {
        Title("Cash", "CASH [notes and coins]");
        plate = Add(new Panel(slot)).Put(280, 30, 164, 44);
        calculationLabel = Write("", 286, 52, 152, 23, Bright, Align.Centre);
        Add(new Panel(Glass)).Put(26, 86, 418, 128);
        total = Line("TOTAL", 117);
        received = Line("RECEIVED", 151);
        sum = Line("GIVEN", 185);
        Add(new Panel(new(1, new Coat(0, Dim.Fade(0.35f))))).Put(252, 104, 2, 92);
        Write("CHANGE", 262, 120, 172, 20, Dim, Align.Centre);
        change = Write("", 260, 166, 176, 50, Lit, Align.Centre, bold: true);

        Add(new Panel(drawer)).Put(26, 226, 418, 288);
        for (var i = 0; i < looks.Length; i++)
        {
            var isNote = Money.IsNote(looks[i].Cents);
            denominations[i] = Add(new PieceButton(this, looks[i], $"{(i + 1) % 10}"))
                .Put(37 + i % 5 * 80, isNote ? 238 : 404, 76, isNote ? 160 : 98);
        }
        undo = Add(new StationButton("", Style.Secondary, Undo) { Name = "Undo", Icon = "Undo", Radius = 24, IconSize = 44 })
            .Put(26, 530, 84, 78);
        clear = Add(new StationButton("", Style.Close, Clear) { Name = "Clear", Icon = "Close", Radius = 24, IconSize = 36 })
            .Put(122, 530, 84, 78);
        undo.Add(new ButtonKey(undo, "Backspace"));
        clear.Add(new ButtonKey(clear, "Delete"));
        accept = Add(new StationButton("OK", Style.Buy, () => Accept()) { Radius = 24 }).Put(218, 530, 226, 78);
        accept.Add(KeyCap.AtCorner("interact"));
    }

    Label Line(string name, float middle)
    {
        Write(name, 46, middle, 104, 18, Dim);
        return Write("", 136, middle, 100, 22, Bright, Align.End);
    }

    /// <summary>The change that is due, in dollars.</summary>
    public float moneyChange => Money.Dollars(due);
    /// <summary>The change that is in the tray so far, in dollars.</summary>
    public float moneyGiving => Money.Dollars(given.Sum());

    protected override bool IsRight => given.Sum() == due;

    public override Button NextButton
    {
        get
        {
            var remaining = due - given.Sum();
            if (remaining == 0)
                return accept;
            if (remaining < 0)
                return undo;
            if (given.Count >= MostGiven)
                return clear;
            var piece = 0;
            while (looks[piece].Cents > remaining)
                piece++;
            return denominations[piece];
        }
    }

    public void Open(int bill, string? calculation, int tender, ChangeTray tray, Action accepted)
    {
        (due, this.tray) = (tender - bill, tray);
        given.Clear();
        (plate.Active, calculationLabel.Text) = (calculation != null, calculation ?? "");
        total.Text = StationCurrencyFormatter.FullCents(bill);
        received.Text = StationCurrencyFormatter.FullCents(tender);
        change.Text = StationCurrencyFormatter.FullCents(due);
        Open(accepted);
    }

    void Give(int piece)
    {
        if (given.Count >= MostGiven)
            return;
        given.Add(piece);
        SoundManager.PlayEffect(Money.IsNote(piece) ? Sounds.cash : Sounds.coin);
        Show();
    }

    void Undo()
    {
        if (given.Count > 0)
            given.RemoveAt(given.Count - 1);
        Show();
    }

    void Clear()
    {
        given.Clear();
        Show();
    }

    protected override void Show()
    {
        tray.Show(given);
        var amount = given.Sum();
        sum.Text = StationCurrencyFormatter.FullCents(amount);
        sum.Tint = amount > due ? Wrong : amount == due ? Lit : Colour.White;
        accept.Disabled = !IsRight;
        undo.Disabled = clear.Disabled = given.Count == 0;
    }

    /// <summary>A pile of equal notes or coins in the drawer. Each press takes one.</summary>
    sealed class PieceButton : Button
    {
        readonly Look look;

        public PieceButton(CashPayment payment, Look look, string key)
            : base(() => payment.Give(look.Cents), StationCurrencyFormatter.FullCents(look.Cents))
        {
            this.look = look;
            Add(new Panel(slot));
            var face = Add(new Shape(look.Radius > 0 ? DrawCoin : DrawNote));
            var isCoin = look.Radius > 0;
            var style = StationUITheme.Text(TextRole.Title, size: isCoin ? MathF.Min(21, look.Radius * 0.65f) : 23) with { Lines = 1 };
            face.Add(new Label(isCoin ? $"{look.Cents}¢" : $"${look.Cents / 100}", isCoin
                ? style with { Colour = look.Ink }
                : style with { Colour = StationUITheme.Cream, Outline = 0.11f, OutlineColour = look.Ink })
            { Verbatim = true }).Put(0, isCoin ? 34 : 58, 76, 30);
            Add(new ButtonFeel(this, face, silent: true));
            Add(new ButtonKey(this, key));
        }

        void DrawNote(Pen pen, Vector2 size)
        {
            pen.Box(new(12, 10, 52, 132), 8, look.Foot);
            pen.Box(new(6.5f, 13.5f, 63, 135), 9.5f, look.Ink);
            pen.Box(new(9.5f, 16.5f, 57, 129), 6.5f, look.Top, look.Foot);
            pen.Box(new(13, 20, 50, 122), 5, "#FFFFFF8C", "#FFFFFF8C", 2);
            pen.Box(new(18.8f, 52.2f, 38.4f, 57.6f), 19.2f, "#FFFFFF4D");
        }

        void DrawCoin(Pen pen, Vector2 size)
        {
            var middle = new Vector2(38, 49);
            pen.Shadow(new(middle.X - look.Radius, middle.Y - look.Radius + 4, 2 * look.Radius, 2 * look.Radius),
                look.Radius, 4, "#2E160566");
            pen.Disc(middle, look.Radius + 1.5f, look.Ink, look.Ink);
            pen.Disc(middle, look.Radius - 1.5f, look.Top, look.Foot);
            pen.Ring(middle, look.Radius * 0.8f + 1, 2, "#FFFFFFA6", "#FFFFFFA6");
        }
    }
}
