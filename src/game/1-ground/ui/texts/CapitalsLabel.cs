using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A name in capitals. It is translated before it is capitalised, because the "Chips" on the shelf are not the casino's "CHIPS".
/// </summary>
public sealed class CapitalsLabel(string english, TextStyle style) : Label(english, style)
{
    protected override string Translate(ReadOnlySpan<char> text) => Loc.Upper(Loc.T(text.ToString()));
}
