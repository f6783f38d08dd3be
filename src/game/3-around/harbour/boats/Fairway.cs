using System.Numerics;

namespace Tollaven;

/// <summary>
/// The water in front of the piers, where the routes of all visiting boats cross. Boats get it in the order in which they ask. A boat
/// that manoeuvres has it to itself, while boats that only pass through share it. No boat stops inside it.
/// </summary>
/// <param name="arrival">The most distant point at which boats for the berths appear. They sail east from there.</param>
/// <param name="departure">Boats that have left a berth sail east to this point, and disappear there at the latest.</param>
public sealed class Fairway(Vector3 arrival, Vector3 departure) : Singleton<Fairway>
{
    public const float West = -25, East = 11;

    readonly List<(StraitBoat Boat, bool Passes)> turns = [];

    public Vector3 Arrival => arrival;
    public Vector3 Departure => departure;

    /// <summary>
    /// Asks for the fairway, and returns true if it is the boat's turn. Call it in every frame until then. The boat keeps its turn until
    /// <see cref="Leave"/>.
    /// </summary>
    /// <param name="passes">The boat only passes through and doesn't manoeuvre.</param>
    public bool Grants(StraitBoat boat, bool passes)
    {
        turns.RemoveAll(static turn => turn.Boat.IsDestroyed);
        var isFree = true;
        for (var i = 0; i < turns.Count; i++)
        {
            if (turns[i].Boat == boat)
            {
                turns[i] = (boat, passes);
                return isFree;
            }
            isFree &= passes && turns[i].Passes;
        }
        turns.Add((boat, passes));
        return isFree;
    }

    public void Leave(StraitBoat boat)
    {
        for (var i = turns.Count - 1; i >= 0; i--)
        {
            if (turns[i].Boat == boat)
                turns.RemoveAt(i);
        }
    }
}
