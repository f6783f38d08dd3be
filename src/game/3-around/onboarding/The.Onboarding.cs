namespace Tollaven;

public static partial class The
{
    public static SimulationOnboarding Lessons => SimulationOnboarding.Instance;
    public static Guidance Guidance => Lessons.Guidance;
    public static StaffRoomOnboardingDoor StaffRoomDoor => StaffRoomOnboardingDoor.Instance;
}
