using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A label for a pattern of the table and what its gaps stand for. Plain labels do for everything that can be told by its words.
/// </summary>
public class LocalizedText(string english, TextStyle style, params object[] args) : Label(Fill(english, args), style, english)
{
    string key = english;
    object[] args = args;

    public string Key => key;

    public void Set(string english, params object[] args)
    {
        (key, this.args) = (english, args);
        Text = Fill(english, args);
    }

    protected override string? Translate(ReadOnlySpan<char> text) => Loc.F(key, args);

    static string Fill(string english, object[] args) =>
        args.Length == 0 ? english : string.Format(CultureInfo.InvariantCulture, english, args);
}
