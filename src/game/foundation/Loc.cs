using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The game's texts in the player's language. The English text is the key.</summary>
public static class Loc
{
    /// <summary>The player chose another language.</summary>
    public static Signal Changed { get; } = new();

    public static string T(string english) => english;
    public static string F(string english, params object[] args) => string.Format(CultureInfo.InvariantCulture, T(english), args);
}
