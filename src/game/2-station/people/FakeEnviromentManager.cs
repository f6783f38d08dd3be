using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A footpath, from one end to the other.</summary>
public sealed record CustomerPath(Vector3[] pathPoints);

/// <summary>Fills the town's footpaths with passers-by.</summary>
public sealed class FakeEnviromentManager : Singleton<FakeEnviromentManager>
{
    const double LooksEvery = 1.5;

    public readonly List<CustomerPath> customerPaths = [];

    Chance Chance => App.Random("strollers");

    int Wanted => App.Look.Quality == Quality.Low ? 6 : App.Look.Quality == Quality.High ? 14 : 10;

    protected override void Started()
    {
        // The first passers-by are spread along the footpaths. Later ones start at the ends.
        for (var i = 0; i < Wanted; i++)
            Send(Chance.Next());
        Node.Every(LooksEvery, () =>
        {
            if (ActiveSet<FakeCustomer>.Count() < Wanted)
                Send(0);
        });
    }

    void Send(float share)
    {
        var path = Chance.Pick(customerPaths).pathPoints;
        var points = Chance.Happens(0.5f) ? path : [.. path.Reverse()];
        var stroller = Scene.Add(FakeCustomer.Make(Townspeople.AnyLook(Chance, strolls: true), points, share, Chance));
        if (share == 0 && Townspeople.IsInView(stroller.WorldPosition))
            stroller.Destroy();
    }
}
