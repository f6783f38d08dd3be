using Tollaven.Engine;

namespace Tollaven;

/// <summary>Teaches the businesses around the station, one at a time, and offers the next one to whoever can afford it.</summary>
public sealed partial class StationServiceOnboarding : SimulationTutorial
{
    const double ChoosesEvery = 0.5;
    const int StagesInALesson = 4;

    /// <summary>Of the lessons that are due, the first begins.</summary>
    readonly ServiceLesson[] lessons =
    [
        new CarWashLesson(), new EvChargingLesson(), new BoatMarketLesson(), new BoatFuelLesson(), new CoffeeShopLesson(),
        new RentLesson(), new ExpandLesson(),
    ];
    readonly Throttle choices = new(ChoosesEvery);
    ServiceLesson? lesson;
    bool finished;

    public override bool IsGuiding => lesson is { IsGuiding: true };
    public override int StageIndex => lesson == null ? 0 : lesson.Stage + StagesInALesson * Array.IndexOf(lessons, lesson);
    public override string StepId => lesson?.AnalyticsName ?? base.StepId;

    public override bool AllowsScreen(string view) =>
        IsGameplay(view) || view is "shop" or "expand" or "harbour" || view == "worker_hire" && lesson is { IsHiring: true };

    public override void TickAvailability()
    {
        if (finished)
            return;
        if (!CasinoIntro.HasCompleted || CasinoIntroCoordinator.IsPresenting || !Owner.CanGuideIndependentTutorial(this))
        {
            lesson?.Pause();
            return;
        }
        lesson ??= Choose();
        lesson?.Tick();
        if (lesson is { IsRunning: false })
            lesson = null;
    }

    ServiceLesson? Choose()
    {
        if (!choices.Allows(App.Real))
            return null;
        finished = Array.TrueForAll(doneFlags, static flag => Flags.Saved(flag)) && ExpandLesson.HasOfferedAll;
        return finished ? null : Array.Find(lessons, static each => each.TryBegin());
    }

    public override void Do() => lesson!.Guide();
}
