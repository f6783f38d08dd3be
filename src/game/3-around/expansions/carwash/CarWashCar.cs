using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car that has come to be washed, and how far that has got.</summary>
public sealed class CarWashCar(Car car, CarWash wash, CarHull hull) : CarVisit(car)
{
    /// <summary>Saved games hold these numbers.</summary>
    public enum Stage { Clean, Dirty, Foamed }

    static readonly ServiceCall forFoam = new("CarWash", 2, IsHorn: true), forWater = new("SprayGun", 2, IsHorn: true);

    public readonly CarWash Wash = wash;
    public readonly CarHull Hull = hull;
    public Stage stage;
    /// <summary>0 to 1.</summary>
    public float foam, rinse;
    /// <summary>Where a jet met it last, in its own measures. Foam grows and goes from there.</summary>
    public Vector3 sprayedAt = new(0, 1, 2);

    public override PendingJob? Job => !AwaitsService ? null
        : new(Node, Wash.Current == this ? "A car is waiting at the car wash. Wash it to end the day." : WaitingCar.OnTheWay,
            WaitingCar.RoofHeight);

    public override bool IsLeftToStaff => Wash.washer.IsOnDuty;

    public override ServiceCall? Call(bool calledBefore) =>
        Wash.WaitingCar != Car || Wash.washer.IsOnDuty ? null : stage == Stage.Dirty ? forFoam : forWater;

    public override Vector3 PinPoint(ServiceCall call) => (call == forFoam ? Wash.foamGun : Wash.waterGun).PinPoint;

    protected override void Created()
    {
        Node.Find("Window")?.Active = true;
        var suds = Add(new CarFoam(this));
        Add(new CarMud(this, suds));
    }

    public override void Arrive() => Wash.Accept(this);

    public override SavedTraffic.SavedCar Save(SavedTraffic.SavedCar saved) =>
        saved with { washStage = (int)stage, washFoam = foam, washRinse = rinse };

    /// <summary>Where a ray of the world meets its body, within so many metres. The normal faces the ray.</summary>
    public (float Distance, Vector3 Normal)? Intersect(Ray ray, float reach)
    {
        var own = new Ray(Node.ToLocal(ray.From), Vector3.Transform(ray.Way, Quaternion.Inverse(Node.WorldRotation)));
        return Hull.Meet(own, reach) is var (distance, normal) ? (distance, Vector3.Transform(normal, Node.WorldRotation)) : null;
    }
}
