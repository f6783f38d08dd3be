using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A car's visit to the car wash, with its progress.</summary>
public sealed class CarWashCar(Car car, CarWash wash, CarHull hull) : CarVisit(car)
{
    /// <summary>Saved games contain these numbers.</summary>
    public enum Stage { Clean, Dirty, Foamed }

    static readonly ServiceCall forFoam = new("CarWash", 2, IsHorn: true), forWater = new("SprayGun", 2, IsHorn: true);

    public readonly CarWash Wash = wash;
    public readonly CarHull Hull = hull;
    public Stage stage;
    /// <summary>Progress of each step, from 0 to 1.</summary>
    public float foam, rinse;
    /// <summary>Where a jet last hit the car, in the car's own coordinates. Foam appears and disappears here first.</summary>
    public Vector3 sprayedAt = new(0, 1, 2);

    public override PendingJob? Job => !AwaitsService ? null
        : new(Node, Wash.Current == this ? "A car is waiting at the car wash. Wash it to end the day." : WaitingCar.WhyNotHere(Car),
            WaitingCar.RoofHeight);

    // The washer can't help while the player has the gun that is needed or is in the car's way.
    public override bool IsLeftToStaff => Wash.washer.IsOnDuty && Wash.GunNeeded is not { IsCarried: true } && !Car.carFront.WaitsForPlayer;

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

    /// <summary>Finds where a ray hits the car's body, in world space. The normal points towards the ray's origin.</summary>
    public (float Distance, Vector3 Normal)? Intersect(Ray ray, float reach)
    {
        var own = new Ray(Node.ToLocal(ray.From), Vector3.Transform(ray.Direction, Quaternion.Inverse(Node.WorldRotation)));
        return Hull.Meet(own, reach) is var (distance, normal) ? (distance, Vector3.Transform(normal, Node.WorldRotation)) : null;
    }
}
