using System.Numerics;

namespace Tollaven;

/// <summary>
/// The water before the piers, where the ways of all callers cross. They get it in the order they asked: one that manoeuvres has it
/// alone, those that only pass through share it. Nobody stops inside it.
/// </summary>
/// <param name="arrival">The farthest point at which boats for the berths appear. They sail east from there.</param>
/// <param name="departure">Boats that have left a berth sail east on this line. At this point they are gone.</param>
public sealed class Fairway(Vector3 arrival, Vector3 departure) : Singleton<Fairway>
{
    public const float West = -25, East = 11;

    readonly List<(StraitBoat Boat, bool Passes)> turns = [];

    public Vector3 Arrival => arrival;
    public Vector3 Departure => departure;

    /// <summary>Asked every frame until it says yes. The boat keeps its turn until it leaves.</summary>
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
