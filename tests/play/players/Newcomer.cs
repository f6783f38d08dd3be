using System.Numerics;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>
/// Has never seen such a game. He goes where the pointer leads and presses what the hand points at: with its key while the mouse is
/// captured. Left to himself, he serves whoever waits, as he was taught.
/// </summary>
public sealed partial class Newcomer(Visitor visitor)
{
    const double Glance = 0.35, LeftAloneAfter = 2;
    const float Near = 2.4f;

    readonly Shopkeeper taught = new(visitor);
    double guidedAt;
    Node? lastGoal;
    int tries;
    string lastRead = "";

    /// <summary>Seconds that he takes for each new thing that he is told.</summary>
    public double Reads { get; init; }

    static StationOnboardingPresentation Shown => The.Guidance.Presentation;
    App App => visitor.App;

    /// <summary>The story, the casino's owner or a lesson has something for him to do.</summary>
    public static bool IsLed => StoryController.IsPresenting || IsInvited || The.Lessons.HasUnfinishedTutorial
        || Shown.Title != "" && !IsOnHisOwnAtACounter;

    /// <summary>False when it was not reached in so many seconds.</summary>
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

    /// <summary>One look at the screen, and what that asks for.</summary>
    public void Follow()
    {
        visitor.Wait(Glance);
        DoNext();
    }

    void DoNext()
    {
        Read();
        if (Shown.Title != "" && !IsOnHisOwnAtACounter)
            guidedAt = visitor.Played;

        if (App.Input.LastDevice == Device.Touch)
            visitor.Tap("Shift"); // back at the keyboard, he sees the keys again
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
        var told = Shown.Title + Story.View.Dialogue.ChatId;
        if (!StoryController.IsPresenting && (told == "" || told == lastRead))
            return;
        lastRead = told;
        visitor.Wait(Reads);
    }

    /// <summary>In a window, the helper may only say its name.</summary>
    static Button? NamedButton() => OnboardingModalScope.Top?.Node.Below().OfType<StationButton>()
        .FirstOrDefault(button => button.IsVisible && button.Text.Length > 1 && Shown.helper.Body.Contains($"Tap {button.Text}"));

    /// <summary>The helper has asked for something else, and waits until he is done there.</summary>
    static bool IsOnHisOwnAtACounter => Shown.Tip == null && The.Player.playerScript.state == SimulationPlayer.States.InServicePoint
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
            // He holds it for as long as the hand stays.
            var title = Shown.Title;
            visitor.Press(cap.Key);
            visitor.Until(() => Shown.UiTarget != button || Shown.Title != title, button is InteractDisc ? 4 : 0.1);
            visitor.LetGo(cap.Key);
        }
        else
            throw new PlayException("What the hand points at shows its key.", $"{button.Path} has none, and the mouse is captured.");
    }

    /// <summary>Where nothing lights up, he tries it from another side.</summary>
    void GoTo(Node goal)
    {
        if (The.Guidance.Focus.IsRunning)
            return;
        tries = goal == lastGoal ? tries + 1 : 0;
        lastGoal = goal;
        var aside = tries < 2 ? default : Geometry.Turn(tries * 100).Forward() * 1.6f;
        var place = (TutorialCameraFocus.AimAt(goal) + aside) with { Y = The.Player.Feet.Y };
        if (tries > 0 || Geometry.FlatDistance(place, The.Player.Feet) > Near)
            taught.WalkTo(place, tries == 0 ? Near : 0.6f);
        if (!goal.IsDestroyed && App.Input.CapturesMouse)
            visitor.Aim(TutorialCameraFocus.AimAt(goal));
    }

    void CarryOn()
    {
        if (OnboardingModalScope.AnyModalOpen)
            visitor.Tap("Escape");
        else if (The.Player.BoxInHand != null)
            visitor.Tap("Q");
        else if (!taught.ServeSomebody() && The.Day.JobsDone && StationEndDayOnboarding.HasCompleted)
            visitor.Tap("N");
    }
}
