using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Plays the engines of the nearest moving vehicles. More of them would only be noise.</summary>
public sealed class EngineSounds(TrafficRules rules) : Component
{
    const int MostEngines = 4;
    const double ChooseEvery = 0.25;
    const float FadeTime = 0.4f; // seconds

    readonly (Speaker Speaker, CarFront? Car)[] engines = new (Speaker, CarFront?)[MostEngines];
    readonly List<CarFront> nearest = [];

    protected override void Created()
    {
        for (var i = 0; i < MostEngines; i++)
            engines[i].Speaker = Node.Add(new Node("Engine")).Add(Sounds.engine.MakeLoop());
        Node.Every(ChooseEvery, Choose);
    }

    static float DistanceSquared(CarFront car) => Vector3.DistanceSquared(car.Node.WorldPosition, Game.App.Look.Camera.Place);

    void Choose()
    {
        nearest.Clear();
        for (var i = 0; i < rules.Vehicles.Count; i++)
        {
            var car = rules.Vehicles[i];
            if (!car.Follower.IsStanding && DistanceSquared(car) < Sounds.engine.Far * Sounds.engine.Far)
                nearest.Add(car);
        }
        nearest.Sort(static (a, b) => DistanceSquared(a).CompareTo(DistanceSquared(b)));
        if (nearest.Count > MostEngines)
            nearest.RemoveRange(MostEngines, nearest.Count - MostEngines);

        foreach (ref var engine in engines.AsSpan())
        {
            if (engine.Car != null && !(engine.Speaker.IsPlaying && nearest.Remove(engine.Car)))
                engine.Car = null;
        }
        foreach (ref var engine in engines.AsSpan())
        {
            if (engine.Speaker.IsPlaying || nearest.Count == 0)
                continue;
            engine.Car = nearest[0];
            nearest.RemoveAt(0);
            engine.Speaker.Volume = 0;
            engine.Speaker.Play();
        }
    }

    protected override void Update()
    {
        foreach (var (speaker, car) in engines)
        {
            var (isHeard, full) = (car.Alive() != null, Sounds.engine.Volume);
            speaker.Volume = Geometry.Towards(speaker.Volume, isHeard ? full : 0, full * Clock.Delta / FadeTime);
            if (!isHeard)
            {
                if (speaker.Volume == 0)
                    speaker.Stop();
                continue;
            }
            speaker.Node.WorldPosition = car!.Node.WorldPosition;
            speaker.Pitch = 0.75f + car.Follower.Pace / PathFollower.Cruise * 0.5f;
        }
    }
}
