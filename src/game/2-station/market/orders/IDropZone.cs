namespace Tollaven;

/// <summary>Where a shop's deliveries arrive.</summary>
public interface IDropZone
{
    Sound Arrival { get; }

    /// <summary>Adds a new box to the scene and saves it there.</summary>
    void Drop(DeliveredBox box);
}
