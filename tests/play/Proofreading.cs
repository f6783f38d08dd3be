using System.Text.RegularExpressions;

namespace Tollaven.Play;

/// <summary>Watches the screen while somebody plays. Whenever a new text appears, it checks all visible texts in all languages.</summary>
public sealed class Proofreading(Visitor visitor)
{
    const int FramesBetweenLooks = 15;

    /// <summary>All texts so far, each after the name of its canvas. All digits are 0, so that a counter isn't a new text.</summary>
    public HashSet<string> Seen { get; } = [];
    public SortedSet<string> Misprints { get; } = [];

    /// <summary>Has to be called after every frame.</summary>
    public void Look()
    {
        if (visitor.App.Frame % FramesBetweenLooks != 0)
            return;
        var before = Seen.Count;
        Seen.UnionWith(visitor.Labels().Select(label => $"{label.Canvas!.Name} {Regex.Replace(label.Text, @"\d", "0")}"));
        if (Seen.Count > before)
            Misprints.UnionWith(visitor.MisprintsInAnyLanguage());
    }
}
