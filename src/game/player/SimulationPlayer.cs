using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player is busy with, and the means for others to hold him and let him go.</summary>
public sealed class SimulationPlayer(Character body, FirstPersonController controller) : Component
{
    public enum States { None, EnteringServicePoint, InServicePoint, InObjectPlacement, InOrderComputer, InSlotMachine, InRoulette }

    Vector3 startingPosition;
    float startingYaw;

    public States state;

    public FirstPersonController Controller => controller;
    public float CurrentSpeed => controller.Speed;

    protected override void Started() => (startingPosition, startingYaw) = (Node.WorldPosition, Node.WorldRotation.Yaw());

    /// <summary>A window or a counter takes the player's attention.</summary>
    public void StopControl() => controller.freeze = true;
    public void OpenControl() => controller.freeze = false;

    /// <summary>Back to where every day begins.</summary>
    public void Reset() => PlaceAt(startingPosition, startingYaw);

    public void PlaceAt(Vector3 feet, float yaw)
    {
        body.PlaceAt(feet, yaw);
        controller.ResetAfterTeleport();
    }
}
