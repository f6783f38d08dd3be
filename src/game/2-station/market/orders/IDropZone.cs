namespace Tollaven;

/// <summary>Where a shop's deliveries arrive.</summary>
public interface IDropZone
{
    Sound Arrival { get; }

    /// <summary>Brings a new box into the world, and saves it there.</summary>
    void Drop(DeliveredBox box);
}
