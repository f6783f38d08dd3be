using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The staff room's double door. It is shut until the lessons open it, and then for good. Its node looks into the room.</summary>
/// <param name="entrancePoint">Before the door, for the pointer.</param>
public sealed class StaffRoomOnboardingDoor(Node leftDoor, Node rightDoor, Node entranceBlocker, Node entrancePoint)
    : Singleton<StaffRoomOnboardingDoor>
{
    const float OpenAngle = 105;
    const double OpensIn = 0.7;
    const float HalfWidth = 4.5f, Depth = 8.84f, AtTheEntrance = 5;

    static readonly Predicate<Worker> wantsOut = worker => worker.IsOnDuty && The.StaffRoomDoor.Contains(worker.roomRest.arrivalPoint);

    public readonly Node entrancePoint = entrancePoint;

    public bool IsLocked => entranceBlocker.Active;

    /// <summary>The player is in the room or right before it.</summary>
    public bool IsPlayerThere => The.Player.Feet is var feet
        && (Contains(feet) || Geometry.FlatDistance(feet, entrancePoint.WorldPosition) <= AtTheEntrance);

    protected override void Created()
    {
        base.Created();
        if (EquipmentLessons.StaffRoomUnlocked)
            Unlock(animate: false);
    }

    // Staff from the store don't wait for any lesson.
    protected override void Update()
    {
        if (IsLocked && ActiveSet<Worker>.First(wantsOut) != null)
            EquipmentLessons.UnlockStaffRoom();
    }

    public void Unlock(bool animate)
    {
        entranceBlocker.Active = false;
        if (animate)
            Node.Tween("open", OpensIn, t => Swing(Geometry.Smooth(t))).Ease(Ease.Linear);
        else
            Swing(1);
    }

    void Swing(float share) =>
        (leftDoor.Rotation, rightDoor.Rotation) = (Geometry.Turn(OpenAngle * share), Geometry.Turn(-OpenAngle * share));

    /// <summary>The point lies in the room.</summary>
    public bool Contains(Vector3 position) => Node.ToLocal(position) is { X: > -HalfWidth and < HalfWidth, Z: > 0 and < Depth };
}
