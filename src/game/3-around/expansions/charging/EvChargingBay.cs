using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The space for one car in front of a charger.</summary>
/// <param name="path">The road from the charger out to the street. Cars reverse into the bay along it.</param>
/// <param name="meeting">Where <paramref name="path"/> joins the approach, in metres along the approach.</param>
public sealed class EvChargingBay(Road path, Road approach, float meeting, EvCharger charger, Vector3 pickupPoint, Vector3 plugInPoint)
{
    const float MiddleOfCars = 2.4f;
    const float Beyond = 1; // metres past the junction; here both axles are on both roads, so a car can switch roads without a jolt

    public readonly Road path = path;
    public readonly EvCharger charger = charger;
    /// <summary>Where to stand to take the plug, and to put it into the car.</summary>
    public readonly Vector3 pickupPoint = pickupPoint, plugInPoint = plugInPoint;
    /// <summary>The place where cars begin to reverse, in metres along the approach and along <see cref="path"/>.</summary>
    public readonly float stopOnApproach = meeting + Beyond, stopOnPath = path.curve.Nearest(approach.curve.PlaceAt(meeting + Beyond));

    /// <summary>The bay's car, from the moment it sets out for the bay until it is back on the street.</summary>
    public EvChargingCar? Current { get; internal set; }

    public bool IsOpen => charger.IsLive;
    public bool IsFree => IsOpen && Current == null;
    public bool WaitsForPlug => Current is { phase: EvChargingCar.Phase.Waiting };

    public bool IsLeftAt(float distance) => distance > stopOnPath + 1;

    internal WalkMap.Piece KeepPeopleOff() => path.KeepPeopleOff(MiddleOfCars);

    internal void Release(EvChargingCar visit)
    {
        if (Current == visit)
            Current = null;
    }
}
