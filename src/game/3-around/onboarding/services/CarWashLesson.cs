using System.Numerics;
using Tollaven.Engine;
using static Tollaven.StationServiceOnboarding;

namespace Tollaven;

/// <summary>The car wash's lesson: foam and rinse a car, hang up the gun, then hire the washer.</summary>
sealed class CarWashLesson() : StaffedLesson(CarWashArea.Id, CarWashWashed, CarWashDone)
{
    const float Leeway = 0.5f; // metres that a player in the lounge may step outside and still count as inside

    // Relative to the door between the hall and the lounge.
    static readonly Vector3 hallDoor = new(0, 1.6f, 0), porchDoor = new(2.4f, 1.6f, -1.85f);

    CarWashWand? lastGun;
    Node? loungeDoor;
    bool atLounge;

    public override string AnalyticsName => "CarWash";
    protected override Worker Worker => Bay.washer;
    protected override string Visit => "VISIT YOUR CAR WASH";
    protected override Vector3 Place => Bay.CarCenter + Vector3.UnitY;
    static CarWash Bay => CarWash.Active!;

    bool HangsUp => Flags.Saved(CarWashWashed) && CarWashWand.Held != null;

    protected override bool Advance()
    {
        if (!HangsUp)
            return base.Advance();
        Stage = Hiring;
        return true;
    }

    protected override bool WantsFirstJob()
    {
        var hasCustomer = Bay.Current != null || Bay.route.currentCarCount > 0;
        if (!hasCustomer)
            The.Traffic.CallCustomer(Bay.route);
        return WantsToServe(hasCustomer);
    }

    public override void Guide()
    {
        if (!HangsUp)
            base.Guide();
        else if (CarWashWand.Held!.foam)
            HangUp("HANG UP THE FOAM GUN", "Tap the X button to hang the foam gun back on its rack.");
        else
            HangUp("HANG UP THE WATER GUN", "The car is clean! Tap the X button to hang the water gun back on its rack.");
    }

    protected override void GuideFirstJob()
    {
        if (The.Guidance.CloseTablet(Visit, "Close the tablet. Your first car wash customer is on the way."))
            return;
        var (held, rinses) = (CarWashWand.Held, Bay.Current is { stage: not CarWashCar.Stage.Dirty });
        if (held != lastGun)
            The.Guidance.ResetWorldFocus();
        lastGun = held;

        var car = The.Guidance.Marker(Place);
        if (rinses && held == Bay.foamGun)
            HangUp("HANG UP THE FOAM GUN", "The car is covered in foam. Tap the X button to hang the foam gun back on its rack.");
        else if (rinses && held == null)
            Take(Bay.waterGun, "TAKE THE WATER GUN", "Now take the water gun from its rack to rinse off the foam.");
        else if (!rinses && held != Bay.foamGun)
            Take(Bay.foamGun, "TAKE THE FOAM GUN", "Walk to the car wash and tap the hand button to take the foam gun.");
        else if (!Bay.CanSpray)
            WaitFor(car, "WAIT FOR THE CAR", "Your customer is driving into the wash bay. Wait until the car stops.");
        else if (rinses)
            Spray(car, "RINSE THE CAR", "Aim at the car and hold the button at the bottom right to rinse off the foam.");
        else
            Spray(car, "FOAM THE CAR", "Aim at the car and hold the button at the bottom right to cover it in foam.");
    }

    static void Spray(Node car, string title, string body) =>
        The.Guidance.World(Bay.sprayZone.Node, title, body, guidanceTarget: car, dim: false);

    protected override bool LeadIndoors()
    {
        loungeDoor ??= Bay.Node.InChildren<CarWashDoor>().First().Node;
        var (at, leeway) = (loungeDoor.ToLocal(The.Player.Feet), atLounge ? Leeway : 0);
        atLounge = at.Z > -3.5f - leeway && at.Z < 4.75f && at.X > 0.15f - leeway && at.X < 4.65f;
        if (atLounge)
            return false;
        var isInHall = at is { Z: > -1.85f and < 8.15f, X: > -9.15f and <= 0.15f };
        The.Guidance.World(The.Guidance.Marker(loungeDoor.ToWorld(isInHall ? hallDoor : porchDoor)), "GO TO THE LOUNGE",
            "Your car washer rests in the lounge next to the wash bay. Go inside.");
        return true;
    }
}
