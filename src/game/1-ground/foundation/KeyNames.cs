using System.Text.RegularExpressions;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// A text may tell a touch screen's player one thing and all others another: "Tap SHOP // Press {shop}". What stands in braces is named
/// as the player's own keyboard or gamepad has it, and named anew when he takes up another.
/// </summary>
public sealed partial class KeyNames : Component
{
    public const string OrElse = " // ";

    /// <summary>What was said since the texts were last told.</summary>
    static readonly Dictionary<string, string> told = [];
    static bool toldToFinger;

    [GeneratedRegex(@"\{([A-Za-z][^}]*)\}")]
    public static partial Regex Gap { get; }

    static bool IsFinger => Game.App.Input.LastDevice == Device.Touch;

    public static string Fit(string text)
    {
        var other = text.IndexOf(OrElse, StringComparison.Ordinal);
        if (other >= 0)
            text = IsFinger ? text[..other] : text[(other + OrElse.Length)..];
        return text.Contains('{') ? Gap.Replace(text, gap => $"<b>{told[gap.Groups[1].Value] = NameOf(gap.Groups[1].Value)}</b>") : text;
    }

    /// <summary>Every make prints something else on a gamepad's buttons, so they are named by their places.</summary>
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
        var isOld = toldToFinger != IsFinger;
        foreach (var (action, name) in told)
            isOld |= NameOf(action) != name;
        if (!isOld)
            return;
        toldToFinger = IsFinger;
        told.Clear();
        Loc.TellAnew();
    }
}
