using Tollaven.Engine;

namespace Tollaven;

/// <summary>The card terminal, on which the player types the amount.</summary>
public sealed class CreditCardPayment : PaymentScreen
{
    static readonly Finish
        device = new(52, new(0, "#2E160580") { Down = 18, Softness = 32 }, new(0, "#140B0342") { Down = 8 }, new(0, "#FFF4C4", "#8E551A"),
            new(3.2f, "#FFE18A", "#D49124"), new(6.4f, "#B2C3CA", "#081F2B"), new(9.6f, "#225467", "#0B2736"));

    readonly Label caption, total, typed;
    readonly Element caret;
    readonly StationButton accept, clear;
    readonly Dictionary<char, Button> keys = [];
    string expected = "";
    int bill;

    public CreditCardPayment() : base("Card", device)
    {
        Add(new Panel(Glass)).Put(30, 30, 410, 142);
        caption = Write("", 54, 62, 210, 22, Dim);
        total = Write("", 216, 62, 200, 28, Bright, Align.End);
        Add(new Panel(new(1, new Coat(0, Dim.Fade(0.35f))))).Put(52, 84, 366, 2);
        typed = Write("", 46, 128, 358, 62, Colour.White, Align.End, bold: true);
        typed.Style = typed.Style with { EvenDigits = true };
        caret = Add(new Panel(new(2.5f, new Coat(0, Lit)))).Put(410, 106, 5, 44);

        for (var digit = 1; digit <= 9; digit++)
            Key($"{digit}", (digit - 1) % 3, 2 - (digit - 1) / 3);
        Key("0", 0, 3).Width = 198;
        Key(".", 2, 3);
        clear = Add(new StationButton("", Style.Close, Clear) { Name = "Clear", Icon = "Close", Radius = 24, IconSize = 44 })
            .Put(342, 188, 98, 202);
        clear.Add(new ButtonKey(clear, "Delete"));
        accept = Add(new StationButton("OK", Style.Buy, () => Accept()) { Radius = 24 }).Put(342, 400, 98, 202);
        accept.Add(KeyCap.AtCorner("interact"));
        Add(new BackKey(this));
    }

    StationButton Key(string sign, int column, int row)
    {
        var key = Add(new StationButton(sign, Style.Tab, () => Type(sign)) { TextSize = 46, Radius = 24 })
            .Put(30 + column * 104, 188 + row * 106, 94, 96);
        key.Add(new ButtonKey(key, sign, shown: false));
        keys[sign[0]] = key;
        return key;
    }

    /// <summary>What has been typed so far.</summary>
    public string OnboardingInput { get; private set; } = "";
    /// <summary>The bill in dollars.</summary>
    public float totalPrice => Money.Dollars(bill);

    protected override bool IsRight => Cents(OnboardingInput) == bill;
    bool IsRightSoFar => expected.StartsWith(OnboardingInput, StringComparison.Ordinal);

    // A lone 0 doesn't have to be cleared, because the next digit replaces it.
    public override Button NextButton =>
        IsRight ? accept : IsRightSoFar ? keys[expected[OnboardingInput.Length]] : OnboardingInput == "0" ? keys[expected[0]] : clear;

    public void Open(int bill, string? calculation, Action accepted)
    {
        this.bill = bill;
        expected = $"{bill / 100}.{bill % 100:00}";
        OnboardingInput = "";
        caption.Text = calculation == null ? "TOTAL" : $"{calculation} =";
        total.Text = StationCurrencyFormatter.FullCents(bill);
        Open(accepted);
    }

    void Type(string sign)
    {
        SoundManager.PlayEffect(Sounds.keypad);
        OnboardingInput = After(OnboardingInput, sign);
        Show();
    }

    /// <summary>
    /// Returns the text after a key was pressed. It never has more than one point, two decimals, or five digits before them.
    /// </summary>
    public static string After(string text, string sign)
    {
        var point = text.IndexOf('.');
        if (sign == ".")
            return point >= 0 ? text : text == "" ? "0." : text + ".";
        if (text == "0")
            return sign;
        return point < 0 ? text.Length < 5 ? text + sign : text : text.Length - point <= 2 ? text + sign : text;
    }

    static int Cents(string text)
    {
        var parts = text.Split('.');
        return text == "" ? -1 : int.Parse(parts[0]) * 100 + (parts.Length > 1 ? int.Parse(parts[1].PadRight(2, '0')) : 0);
    }

    void Back()
    {
        if (OnboardingInput != "")
            OnboardingInput = OnboardingInput[..^1];
        Show();
    }

    void Clear()
    {
        OnboardingInput = "";
        Show();
    }

    protected override void Show()
    {
        typed.Text = OnboardingInput;
        typed.Tint = caret.Tint = IsRightSoFar ? Lit : Wrong;
        accept.Disabled = !IsRight;
        clear.Disabled = OnboardingInput == "";
    }

    /// <summary>Deletes the last character. Only the keyboard has a key for this.</summary>
    sealed class BackKey(CreditCardPayment payment) : Component
    {
        protected override void Update()
        {
            if (App.Input.WasPressed("Backspace") && ButtonKey.Reach(Node))
                payment.Back();
        }
    }
}
