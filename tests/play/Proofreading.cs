using System.Text.RegularExpressions;

namespace Tollaven.Play;

/// <summary>Looks over the player's shoulder, and reads whatever is new to him in all languages.</summary>
public sealed class Proofreading(Visitor visitor)
{
    const int FramesBetweenLooks = 15;

    /// <summary>Each text behind its canvas's name, with noughts for its digits.</summary>
    public HashSet<string> Seen { get; } = [];
    public SortedSet<string> Misprints { get; } = [];

    /// <summary>To be called after every frame.</summary>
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
