namespace Tollaven;

/// <summary>An area that has something to show on the tablet.</summary>
public interface IOnTablet
{
    TabletEntry[] TabletEntries { get; }
}

/// <summary>A button of the tablet's frame and what it leads to. Without a page or goods it does only what Fit gives it to do.</summary>
/// <param name="Place">Lower ones come first: from the top at the side, from the left among the links.</param>
public record TabletEntry(string Title, string Icon, int Place)
{
    /// <summary>It stands in the header, not at the side.</summary>
    public bool IsLink { get; init; }
    public Func<TabletPage>? Page { get; init; }
    /// <summary>Gives its button what is special about it: a badge, a lock, something to do.</summary>
    public Action<TabletTab>? Fit { get; init; }
}
