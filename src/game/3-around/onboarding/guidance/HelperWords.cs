using System.Text.RegularExpressions;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The text of an instruction. Amounts of money, names of buttons and the thing to use are highlighted.</summary>
public sealed class HelperWords() : Label("", StationUITheme.Text(TextRole.Body, size: 26) with
{
    Across = Align.Start,
    Wrap = true,
    LeastSize = 18,
})
{
    const string Things =
        "box of chips|new box|box button|marked shelf|hand button|drinks fridge|price slider|register|each product|exit button|"
        + "order computer|Market tab|Drinks tab|Snacks tab|Fuel Products tab|Fuel tab|cola|one fuel pack|checkout|energy button|"
        + "red nozzle|blue nozzle|fuel opening|market button|shop button|fuel truck|storage tank|fuel payment counter|fuel counter|"
        + "Equipment tab|Furniture tab|EV Charging tab|drop button|open-box button|place button|staff room|foam gun|water gun|"
        + "X button|lounge|charging cable|charging port|Harbour button|Expand|Unlock|Upgrade";

    const string Keys = "(?<=<b>)[^<]+(?=</b>)";
    const string Sums = @"\$[\d,]*\d(\.\d\d)?";
    const string Buttons = @"\b(?!EV\b)\p{Lu}{2,}( \p{Lu}{2,})*\b|„[^“]+“|«[^»]+»|「[^」]+」";
    // Leaves out Thai and all scripts after it in Unicode. They have no spaces between words or, like Korean, none before an ending.
    const string LetterOfAWord = @"[\p{L}-[\u0E00-\uFFFF]]";

    static readonly Dictionary<string, Regex> finders = [];

    /// <summary>Highlights the important words of a text that is already translated.</summary>
    public static string Highlight(string text)
    {
        if (!finders.TryGetValue(Loc.Current, out var finder))
        {
            var things = string.Join('|', Loc.T(Things).Split('|').OrderByDescending(thing => thing.Length).Select(Regex.Escape));
            finders[Loc.Current] = finder = new($"{Keys}|{Sums}|{Buttons}|(?<!{LetterOfAWord})({things}){LetterOfAWord}*");
        }
        return finder.Replace(text, "<b><color=#C2410C>$0</color></b>");
    }

    protected override string Translate(ReadOnlySpan<char> text) => Highlight(base.Translate(text) ?? text.ToString());
}
