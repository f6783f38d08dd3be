using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the current language, with an arrow to hint that there are others.</summary>
public sealed class LanguageName : Row
{
    readonly Label name;

    public LanguageName() : base("Language")
    {
        Size = new(270, 60);
        Padding = new(18, 0, 16, 2);
        Gap = 8;
        name = Add(new Label("", StationUITheme.Text(TextRole.Action, size: 24) with { Colour = StationUITheme.ChoiceInk })
        { Verbatim = true, Grow = 1 });
        Add(new Chevron(StationUITheme.ChoiceInk) { Width = 22 });
        this.On(Style.Well, 24);
    }

    public void Show() => name.Text = Loc.NativeNames[Array.IndexOf(Loc.Codes, Loc.Current)];
}
