namespace Tollaven;

/// <summary>An area that is a business: its row in the catalogue, and how it comes to stand in the town.</summary>
public interface IBusiness
{
    StationExpansionCatalog.Entry Business { get; }
    /// <summary>Calls <see cref="StationExpansions.WhenOwned"/>, and builds what is there before anybody owns it.</summary>
    void Build(Station station);
}
