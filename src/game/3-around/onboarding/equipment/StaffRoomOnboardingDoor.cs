using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The staff room's double door. It stays locked until a lesson opens it for good. The +Z axis of its node points into the room.
/// </summary>
/// <param name="entrancePoint">In front of the door, for the pointer.</param>
public sealed class StaffRoomOnboardingDoor(Node leftDoor, Node rightDoor, Node entranceBlocker, Node entrancePoint)
    : Singleton<StaffRoomOnboardingDoor>
{
    const float OpenAngle = 105;
    const double OpensIn = 0.7;
    const float HalfWidth = 4.5f, Depth = 8.84f, EntranceRadius = 5;

    static readonly Predicate<Worker> wantsOut = worker => worker.IsOnDuty && The.StaffRoomDoor.Contains(worker.roomRest.arrivalPoint);

    public readonly Node entrancePoint = entrancePoint;

    public bool IsLocked => entranceBlocker.Active;

    /// <summary>True if the player is in the room or right in front of the door.</summary>
    public bool IsPlayerThere => The.Player.Feet is var feet
        && (Contains(feet) || Geometry.FlatDistance(feet, entrancePoint.WorldPosition) <= EntranceRadius);

    protected override void Created()
    {
        base.Created();
        if (EquipmentLessons.StaffRoomUnlocked)
            Unlock(animate: false);
    }

    // Workers who were bought in the store go on duty at once, so the door can't wait for the lesson.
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

    public bool Contains(Vector3 position) => Node.ToLocal(position) is { X: > -HalfWidth and < HalfWidth, Z: > 0 and < Depth };
}
