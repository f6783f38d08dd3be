namespace Tollaven;

/// <summary>Tells what brought a new player here.</summary>
public interface IReferrerService
{
    /// <summary>Null when nobody knows.</summary>
    string? Referrer { get; }
}
