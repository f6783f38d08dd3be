using System.Text.RegularExpressions;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Fits texts to the player's input device. Of "Tap SHOP // Press {shop}", touch screens show the first part and all other devices the
/// second. An action in braces is replaced by the name of its key or button, and updated when the player switches to another device.
/// </summary>
public sealed partial class KeyNames : Component
{
    /// <summary>Separates the text for touch screens from the one for other devices.</summary>
    public const string Separator = " // ";

    /// <summary>The key names that labels show at the moment, by action.</summary>
    static readonly Dictionary<string, string> shownNames = [];
    static bool shownForTouch;

    [GeneratedRegex(@"\{([A-Za-z][^}]*)\}")]
    public static partial Regex Gap { get; }

    static bool IsTouch => Game.App.Input.LastDevice == Device.Touch;

    public static string Fit(string text)
    {
        var other = text.IndexOf(Separator, StringComparison.Ordinal);
        if (other >= 0)
            text = IsTouch ? text[..other] : text[(other + Separator.Length)..];
        return text.Contains('{') ? Gap.Replace(text, gap => $"<b>{Show(gap.Groups[1].Value)}</b>") : text;

        static string Show(string action) => shownNames[action] = NameOf(action);
    }

    /// <summary>Gamepad buttons are named by their position, because every make labels them differently.</summary>
    static string NameOf(string action)
    {
        var input = Game.App.Input;
        var inWords = input.LastDevice switch
        {
            Device.Touch when action == "interact" => "the hand button",
            Device.Gamepad when input.Keys[action].Contains(Input.Pad + "A") => "the lower button",
            Device.Gamepad when input.Keys[action].Contains(Input.Pad + "B") => "the right button",
            _ => null,
        };
        return inWords == null ? input.KeyName(action) : Loc.T(inWords);
    }

    protected override void LateUpdate()
    {
        var isOutdated = shownForTouch != IsTouch;
        foreach (var (action, name) in shownNames)
            isOutdated |= NameOf(action) != name;
        if (!isOutdated)
            return;
        shownForTouch = IsTouch;
        shownNames.Clear();
        Loc.RefreshLabels();
    }
}
