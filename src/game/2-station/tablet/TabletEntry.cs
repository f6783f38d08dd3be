namespace Tollaven;

/// <summary>An area that has something to show on the tablet.</summary>
public interface IOnTablet
{
    TabletEntry[] TabletEntries { get; }
}

/// <summary>The tablet is the station's shop, or the boat market's.</summary>
[Flags]
public enum Shops { Station = 1, Harbour = 2, Both = Station | Harbour }

/// <summary>A button of the tablet's frame and what it leads to. Without a page or goods it does only what Fit gives it to do.</summary>
/// <param name="Place">Lower ones come first: from the top at the side, from the left among the links.</param>
public record TabletEntry(string Title, string Icon, int Place)
{
    /// <summary>It stands in the header, not at the side.</summary>
    public bool IsLink { get; init; }
    public Shops Shown { get; init; } = Shops.Both;
    public Func<TabletPage>? Page { get; init; }
    /// <summary>Gives its button what is special about it: a badge, a lock, something to do.</summary>
    public Action<TabletTab>? Fit { get; init; }
}
