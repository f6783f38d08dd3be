namespace Tollaven;

/// <summary>An area that is a business. It describes itself for the catalogue and builds itself in the town.</summary>
public interface IBusiness
{
    StationExpansionCatalog.Entry Business { get; }
    /// <summary>Registers the business with <see cref="StationExpansions.WhenOwned"/>, and builds what is there even before that.</summary>
    void Build(Station station);
}
