using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// A player who has never seen such a game. They go where the arrow leads and press what the hand points at, with the button's key while
/// the mouse is captured. When no lesson is running, they serve customers.
/// </summary>
public sealed partial class Newcomer(Visitor visitor)
{
    const double Glance = 0.35, LeftAloneAfter = 2;
    const float Near = 2.4f;

    readonly Shopkeeper shopkeeper = new(visitor);
    double guidedAt;
    Node? lastGoal;
    int tries;
    string lastRead = "";

    /// <summary>Seconds to read each new text.</summary>
    public double Reads { get; init; }

    static StationOnboardingPresentation Shown => The.Guidance.Presentation;
    App App => visitor.App;

    /// <summary>True while the story, the casino's owner or a lesson says what to do.</summary>
    public static bool IsGuided => StoryController.IsPresenting || IsInvited || The.Lessons.HasUnfinishedTutorial
        || Shown.Title != "" && !IsFinishingAtCounter;

    /// <summary>Follows the lessons until the condition is true. False if that takes longer than the given seconds.</summary>
    public bool FollowUntil(Func<bool> done, double seconds)
    {
        guidedAt = visitor.Played;
        for (var end = visitor.Played + seconds; visitor.Played < end; DoNext())
        {
            if (visitor.Until(done, Glance))
                return true;
        }
        return done();
    }

    /// <summary>Looks at the screen once and does what it says.</summary>
    public void Follow()
    {
        visitor.Wait(Glance);
        DoNext();
    }

    void DoNext()
    {
        Read();
        if (Shown.Title != "" && !IsFinishingAtCounter)
            guidedAt = visitor.Played;

        if (App.Input.LastDevice == Device.Touch)
            visitor.Tap("Shift"); // any key makes the game show keys again
        else if (StoryController.IsPresenting)
            visitor.Tap("Space");
        else if (The.Player.playerScript.state == SimulationPlayer.States.InObjectPlacement
            && Shown.Tip == null && The.Guidance.Goal == null)
            visitor.Tap("Escape");
        else if (!App.Input.CapturesMouse && !OnboardingModalScope.AnyModalOpen
            && The.Player.playerScript.state is SimulationPlayer.States.None or SimulationPlayer.States.InObjectPlacement)
            visitor.Click(App.Size * new Vector2(0.5f, 0.9f));
        else if (IsInvited)
            BeTheOwnersGuest();
        else if (Shown.lookLesson.IsVisible)
            visitor.Look(The.Player.player.Rotation.Yaw() + 15, 0);
        else if (Shown.walkLesson.IsVisible)
            visitor.Hold("W", 0.05);
        else if (Shown.Tip is { } tip)
            Press(tip);
        else if (The.Guidance.Goal is { } goal && The.Hud.itemPointer.Opacity > 0)
            GoTo(goal);
        else if (NamedButton() is { } button)
            visitor.Click(button.OnScreen.Centre);
        else if (visitor.Played > guidedAt + LeftAloneAfter)
            CarryOn();
    }

    void Read()
    {
        var text = Shown.Title + Story.View.Dialogue.ChatId;
        if (!StoryController.IsPresenting && (text == "" || text == lastRead))
            return;
        lastRead = text;
        visitor.Wait(Reads);
    }

    /// <summary>Finds a button that the helper only names ("Tap …") instead of pointing at it.</summary>
    static Button? NamedButton() => OnboardingModalScope.Top?.Node.Below().OfType<StationButton>()
        .FirstOrDefault(button => button.IsVisible && button.Text.Length > 1 && Shown.helper.Body.Contains($"Tap {button.Text}"));

    /// <summary>True at a counter that has nothing to do with the lesson, which waits until the player leaves it.</summary>
    static bool IsFinishingAtCounter => Shown.Tip == null && The.Player.playerScript.state == SimulationPlayer.States.InServicePoint
        && !FirstDay.IsAtRegister && !FirstDay.IsAtFuelCounter;

    void Press(Vector2 tip)
    {
        tries = 0;
        if (Shown.UiTarget is Slider slider)
        {
            var knob = slider.Children.OfType<Element>().Last(part => part is not Graphic).OnScreen.Centre;
            visitor.Drag(knob, knob + new Vector2(slider.OnScreen.Width / 10, 0));
        }
        else if (!App.Input.CapturesMouse)
            visitor.Click(tip);
        else if (Shown.UiTarget is not { } button)
            visitor.Use();
        else if (button.Below().OfType<KeyCap>().FirstOrDefault(cap => cap.IsVisible) is { } cap)
        {
            // Holds the key for as long as the hand points there.
            var title = Shown.Title;
            visitor.Press(cap.Key);
            visitor.Until(() => Shown.UiTarget != button || Shown.Title != title, button is InteractDisc ? 4 : 0.1);
            visitor.Release(cap.Key);
        }
        else
            throw new PlayException("Expected a key on the button that the hand points at.", $"{button.Path} shows none.");
    }

    /// <summary>Walks to the goal and aims at it. If that doesn't help, tries again from another side.</summary>
    void GoTo(Node goal)
    {
        if (The.Guidance.Focus.IsRunning)
            return;
        tries = goal == lastGoal ? tries + 1 : 0;
        lastGoal = goal;
        var aside = tries < 2 ? default : Geometry.Turn(tries * 100).Forward() * 1.6f;
        var place = (TutorialCameraFocus.AimAt(goal) + aside) with { Y = The.Player.Feet.Y };
        if (tries > 0 || Geometry.FlatDistance(place, The.Player.Feet) > Near)
            shopkeeper.WalkTo(place, tries == 0 ? Near : 0.6f);
        if (!goal.IsDestroyed && App.Input.CapturesMouse)
            visitor.Aim(TutorialCameraFocus.AimAt(goal));
    }

    void CarryOn()
    {
        if (OnboardingModalScope.AnyModalOpen)
            visitor.Tap("Escape");
        else if (The.Player.BoxInHand != null)
            visitor.Tap("Q");
        else if (!shopkeeper.ServeSomebody() && The.Day.JobsDone && StationEndDayOnboarding.HasCompleted)
            visitor.Tap("N");
    }
}
