using Tollaven.Engine;

namespace Tollaven;

/// <summary>Fills the street with cars that pass the station without stopping.</summary>
sealed class PassingTraffic(CarManager manager, Road[] streets) : Component
{
    const int AtFirst = 3, Most = 5;

    Chance Chance => App.Random("traffic");

    /// <summary>Call this once the saved customers are back, so that no passing car takes their places.</summary>
    public void Begin()
    {
        for (var i = 0; i < AtFirst; i++)
        {
            var street = streets[i % streets.Length];
            Spawn(street, Chance.Between(0.2f, 0.7f) * street.Length);
        }
        foreach (var street in streets)
            Run(KeepAlive(street));
    }

    IEnumerator<Wait> KeepAlive(Road street)
    {
        while (true)
        {
            yield return Wait.Seconds(Chance.Between(5, 14));
            Spawn(street, 0);
        }
    }

    void Spawn(Road street, float from)
    {
        if (manager.PassingCount >= Most || !manager.Rules.MayAppear(street, from))
            return;
        var car = Car.Make(ElectricCarSet.Roll(Chance) ?? Chance.Pick(CarManager.templates), Townspeople.AnyLook(Chance), passing: true);
        manager.Place(car, street, from);
        car.paint = CarPaint.Randomize(car.Node);
        car.pathFollower.Roll();
    }
}
