using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The queue at a counter. It follows its guide points and bends around furniture.</summary>
public sealed class PaymentLine(Vector3[] guides, Node lookPoint) : SimulationLine(lookPoint)
{
    const float Spacing = 0.9f;
    const float WallRoom = 0.45f;
    const float GuideReach = 1.5f; // metres that a guide point moves at most if furniture covers it
    const float FrontReach = 5; // metres that the first place moves at most; this is more, because there has to be a first place
    const float SmallChange = 0.3f; // metres; customers stay if their place moves by less
    const float ShelfRoom = 0.5f;
    const float LeastSpacing = 0.7f;
    const float SampleStep = 0.1f;

    static readonly Gait roomy = StationGround.Customers with { Radius = WallRoom };

    readonly List<Vector3> places = [], previousPlaces = [], corners = [];
    int version = -1;
    double checkedAt;

    /// <summary>Areas where nobody may wait, such as doorways.</summary>
    public readonly List<Box> keptFree = [];

    public override Vector3 GetLinePosition(int index)
    {
        if (version < 0)
            FindPlaces();
        while (places.Count < index)
            places.Add(BehindTheLast());
        return places[index - 1];
    }

    public bool StartupRestored { get; private set; }

    /// <summary>Brings back the shoppers who held goods when the game was closed, in the same order.</summary>
    public void RestoreForStartup()
    {
        if (StartupRestored)
            return;
        StartupRestored = true;
        foreach (var (look, goods) in ServicePointSaveLoad.Load())
            The.Customers.BringBack(look, goods, GetLinePosition(customers.Count + 1));
    }

    protected override void Update()
    {
        if (version == Node.WalkMap.Version || Clock.Now < checkedAt + 1)
            return;
        checkedAt = Clock.Now;
        previousPlaces.Clear();
        previousPlaces.AddRange(places);
        FindPlaces();
        for (var i = 0; i < customers.Count; i++)
        {
            if (i >= previousPlaces.Count || Vector3.Distance(previousPlaces[i], GetLinePosition(i + 1)) > SmallChange)
                Place(i);
            else
                places[i] = previousPlaces[i];
        }
    }

    /// <summary>Finds the places in the queue, along the path from one guide point to the next.</summary>
    void FindPlaces()
    {
        version = Node.WalkMap.Version;
        places.Clear();
        var here = Node.WalkMap.Nearest(Node.WorldPosition, StationGround.Customers, FrontReach, out var front)
            ? front
            : Node.WorldPosition;
        places.Add(here);
        foreach (var guide in guides)
        {
            if (!Node.WalkMap.Nearest(guide, roomy, GuideReach, out var free) ||
                Node.WalkMap.Path(here, free, roomy, corners) != Route.Complete)
                continue;
            foreach (var corner in corners)
            {
                var length = Geometry.FlatDistance(here, corner);
                for (var along = SampleStep; along <= length; along += SampleStep)
                    AddIfGood(Vector3.Lerp(here, corner, along / length));
                here = corner;
            }
        }
    }

    void AddIfGood(Vector3 place)
    {
        if (Geometry.FlatDistance(place, places[^1]) >= Spacing && IsGood(place))
            places.Add(place);
    }

    bool IsGood(Vector3 place) =>
        !places.Exists(other => Geometry.FlatDistance(other, place) < LeastSpacing) &&
            !keptFree.Exists(area => area.Contains(place)) && !IsInFrontOfAShelf(place);

    static bool IsInFrontOfAShelf(Vector3 place)
    {
        foreach (var cabinet in The.Shops.shelfGeneralManagers)
        {
            // Shoppers need this space to take products from the cabinet.
            var from = cabinet.Node.ToLocal(place);
            if (MathF.Abs(from.X) < cabinet.Get<Furniture>()!.Size.X / 2 && from.Z > 0 && from.Z < 1.1f + ShelfRoom)
                return true;
        }
        return false;
    }

    /// <summary>Finds another place near the last one, for when the queue is longer than the path along the guide points.</summary>
    Vector3 BehindTheLast()
    {
        var last = places[^1];
        var back = places.Count > 1 ? (last - places[^2]).Yaw() : 0;
        for (var far = Spacing; far < 6; far += 0.3f)
        {
            for (var turn = 0; turn <= 180; turn += 30)
            {
                foreach (var side in (ReadOnlySpan<int>)[1, -1])
                {
                    var place = last + Geometry.Turn(back + turn * side).Forward() * far;
                    if (Node.WalkMap.IsFree(place, roomy) && IsGood(place))
                        return place;
                }
            }
        }
        return last;
    }
}
