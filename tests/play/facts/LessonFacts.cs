namespace Tollaven.Play;

sealed class LessonFacts : IFacts
{
    public Fact[] All =>
    [
        new("lesson", _ => SimulationOnboarding.Instance!.Guidance.Presentation.Title),
        new("tutorial", _ => SimulationOnboarding.Instance!.Current?.StepId ?? "none"),
        new("first_day", _ => SimulationOnboarding.Instance!.HasUnfinishedTutorial ? "running" : "done"),
        new("staff_room", _ => StaffRoomOnboardingDoor.Instance!.IsLocked ? "locked" : "open"),
    ];
}
