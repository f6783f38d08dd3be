using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Room for one car before a charger.</summary>
/// <param name="path">Begins at the charger and leads out to the street. Cars back in along it.</param>
/// <param name="meeting">Where on the approach that road joins it.</param>
public sealed class EvChargingBay(Road path, Road approach, float meeting, EvCharger charger, Vector3 pickupPoint, Vector3 plugInPoint)
{
    const float MiddleOfCars = 2.4f;
    const float Beyond = 1; // past the meeting both axles are on both roads, so a car can change over without a jolt

    public readonly Road path = path;
    public readonly EvCharger charger = charger;
    /// <summary>Where one stands to take the plug, and to put it into the car.</summary>
    public readonly Vector3 pickupPoint = pickupPoint, plugInPoint = plugInPoint;
    /// <summary>The place where cars begin to reverse, on either road.</summary>
    public readonly float stopOnApproach = meeting + Beyond, stopOnPath = path.curve.Nearest(approach.curve.At(meeting + Beyond).Place);

    /// <summary>The bay's car, from the moment it sets out for here until it is back on the street.</summary>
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
