using Tollaven.Engine;

namespace Tollaven;

/// <summary>Lets the player choose a language. Each card shows the language's own name. A choice closes the window.</summary>
public sealed class SettingsLanguage : StationWindow
{
    static readonly TextStyle
        chosen = StationUITheme.TextOn(Style.Buy, 30),
        other = StationUITheme.Text(TextRole.Action, size: 30) with { Colour = StationUITheme.DeepInk };

    readonly List<(StationButton Card, Label Name, PictureView Check)> cards = [];

    public SettingsLanguage() : base("language", "LANGUAGE", new(1000, 680))
    {
        var grid = Content.Add(new Grid(3) { Gap = new(20, 18), Cell = new(0, 92), Grow = 1 });
        for (var i = 0; i < Loc.Codes.Length; i++)
        {
            var index = i;
            var card = grid.Add(new StationButton("", Style.Card, () => Pick(index)) { Name = Loc.Codes[i] });
            cards.Add((card,
                card.Add(new Label(Loc.NativeNames[i], other) { Verbatim = true, Margin = new(20, 0, 20, 4) }),
                card.Add(new PictureView(StationUITheme.Icon("CheckWhite"))
                { Anchor = Anchor.Left, Size = new(40), Offset = new(18, -2) })));
        }
        Add(new KeyWalk(this));
    }

    /// <summary>
    /// Prepares the letters of all language names on another thread. Otherwise they would delay the frame that opens the window.
    /// </summary>
    public static void Prepare() => Task.Run(() => Fonts.Prepare(Loc.NativeNames, other));

    void Pick(int index)
    {
        Loc.Set(Loc.Codes[index]);
        Close();
    }

    protected override void Opened()
    {
        for (var i = 0; i < cards.Count; i++)
        {
            var (card, name, check) = cards[i];
            var isChosen = Loc.Codes[i] == Loc.Current;
            card.Style = isChosen ? Style.Buy : Style.Card;
            name.Style = isChosen ? chosen : other;
            name.Margin = name.Margin with { Left = isChosen ? 62 : 20 };
            check.Active = isChosen;
        }
    }
}
