/*
 * Removes a node on a change of ownership, and also checks once at creation, or a business bought
 * earlier would leave the node standing.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Removes its node once the given business is bought.</summary>
public sealed class UntilOwned(string expansion) : Component
{
    protected override void Created()
    {
        StationExpansions.Changed.Add(RemoveIfOwned);
        RemoveIfOwned();
    }

    protected override void Destroyed() => StationExpansions.Changed.Remove(RemoveIfOwned);

    void RemoveIfOwned()
    {
        if (StationExpansions.IsOwned(expansion))
            Node.Destroy();
    }
}
