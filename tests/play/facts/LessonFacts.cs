namespace Tollaven.Play;

sealed class LessonFacts : IFacts
{
    public Fact[] All =>
    [
        new("lesson", _ => The.Lessons.Guidance.Presentation.Title),
        new("tutorial", _ => The.Lessons.Current?.StepId ?? "none"),
        new("first_day", _ => The.Lessons.HasUnfinishedTutorial ? "running" : "done"),
        new("staff_room", _ => The.StaffRoomDoor.IsLocked ? "locked" : "open"),
    ];
}
