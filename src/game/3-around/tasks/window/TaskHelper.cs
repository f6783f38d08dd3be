using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The helper at the bottom of the tasks window. They comment on the player's progress, and cheer when a gift is claimed.
/// </summary>
public sealed class TaskHelper : Element
{
    const float NearlyDone = 0.7f;
    const double ReactionGap = 0.65;

    static readonly string[]
        normal = ["Keep it up, Chef!", "Let's get cooking!", "Full tanks.\nGood luck!", "Let's make today count!"],
        progress = ["Almost there, Chef!", "You're on a roll!", "Keep it going, Chef!"],
        reward = ["Nice work, Chef!\nYour reward is ready!", "You've earned a reward!", "Don't forget your reward!"],
        completed = ["That's a wrap for today!", "Amazing work today, Chef!", "Station conquered!"],
        claimed = ["Nice one!", "Well earned!", "Great job, Chef!", "Keep them coming!"];

    readonly GameTaskManager manager;
    readonly HelperPortrait chef;
    readonly SpeechBubble bubble;
    Routine? entrance;
    string previousMessage = "";
    double nextClaimReaction;
    bool wasCompleted;

    // The helper stands on the lower edge of the screen, whatever its shape.
    public TaskHelper(GameTaskManager manager) : base("Helper")
    {
        this.manager = manager;
        Anchor = Anchor.Bottom;
        Size = new(1672, 452);
        Hit = Hit.BranchThrough;
        bubble = new() { Hinge = new(0, 0.5f) };
        chef = Add(new HelperPortrait(() => bubble.Message.IsTyping) { Hinge = new(0.5f, 1) }).Put(-6, 4, 362, 452);
        Add(bubble).Put(392, 222, 420, 140);
    }

    public static IEnumerable<string> Lines => [.. normal, .. progress, .. reward, .. completed, .. claimed];

    bool DailyComplete => manager.dailyTasks.Tasks.All(task => task.IsComplete);

    public void PlayOpen()
    {
        wasCompleted = DailyComplete;
        var open = manager.Sets.SelectMany(set => set.Tasks).Where(task => !task.isClaimed).ToList();
        var lines = wasCompleted ? completed
            : open.Exists(task => task.IsComplete) ? reward
            : open.Exists(task => task.ProgressRatio >= NearlyDone) ? progress
            : normal;
        entrance?.Stop();
        entrance = Run(Enter(Pick(lines)));
    }

    IEnumerator<Wait> Enter(string line)
    {
        bubble.Message.Say("");
        (chef.Zoom, bubble.Opacity) = (0.92f, 0);
        chef.Tween("grow", 0.21, t => chef.Zoom = Geometry.Lerp(0.92f, 1.03f, t));
        yield return Wait.Seconds(0.21);
        chef.Tween("grow", 0.08, t => chef.Zoom = Geometry.Lerp(1.03f, 1, t));
        yield return Wait.Seconds(0.08);
        bubble.Tween("pop", 0.15, t => (bubble.Opacity, bubble.Zoom) = (MathF.Min(t, 1), Geometry.Lerp(0.9f, 1, t))).Ease(Ease.BackOut);
        yield return Wait.Seconds(0.15);
        bubble.Message.Say(line);
    }

    /// <summary>
    /// Makes the helper react to a claim. Claims that follow too quickly get no reaction, except the one that completes the day.
    /// </summary>
    public void RewardClaimed()
    {
        var hasJustCompleted = DailyComplete && !wasCompleted;
        if (!hasJustCompleted && Clock.Now < nextClaimReaction)
            return;
        nextClaimReaction = Clock.Now + ReactionGap;
        wasCompleted = DailyComplete;
        entrance?.Stop();
        chef.Tween("grow", 0, _ => chef.Zoom = 1);
        bubble.Tween("pop", 0, _ => bubble.Opacity = bubble.Zoom = 1);
        bubble.Message.Say(Pick(hasJustCompleted ? completed : claimed));
        chef.Cheer();
    }

    string Pick(string[] lines) => previousMessage = App.Random("helper").Pick(Array.FindAll(lines, line => line != previousMessage));
}
