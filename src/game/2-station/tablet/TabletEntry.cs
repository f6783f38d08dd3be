namespace Tollaven;

/// <summary>An area that has something to show on the tablet.</summary>
public interface IOnTablet
{
    TabletEntry[] TabletEntries { get; }
}

/// <summary>The shops that the tablet can show.</summary>
[Flags]
public enum Shops { Station = 1, Harbour = 2, Both = Station | Harbour }

/// <summary>A button on the tablet, and the page or goods that it shows. Without either, the button only does what its Fit adds.</summary>
/// <param name="Place">Sorts the buttons: from top to bottom at the side, and from left to right in the header.</param>
public record TabletEntry(string Title, string Icon, int Place)
{
    /// <summary>True if the button is in the header instead of at the side.</summary>
    public bool IsLink { get; init; }
    public Shops Shown { get; init; } = Shops.Both;
    public Func<TabletPage>? Page { get; init; }
    /// <summary>Adds what is special about the button: a badge, a lock or an action.</summary>
    public Action<TabletTab>? Fit { get; init; }
}
