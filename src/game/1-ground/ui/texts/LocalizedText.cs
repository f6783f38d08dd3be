using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A label for a pattern such as "{0}m", which can't be recognised once its gaps are filled. For all other texts, a normal label is enough.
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
