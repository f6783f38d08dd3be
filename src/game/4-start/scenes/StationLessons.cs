using Tollaven.Engine;

namespace Tollaven;

/// <summary>The lessons, and everything that they guide the player with.</summary>
static class StationLessons
{
    public static void Build(Station station)
    {
        var presentation = station.Scene.Add(new StationOnboardingPresentation());
        station.Parts.uiComponents.keptClear.Add(station.Parts.uiComponents.helper = presentation.helper);

        var node = new Node("Lessons");
        var focus = station.Parts.playerComponents.focus = node.Add(new TutorialCameraFocus());
        var guidance = node.Add(new Guidance(presentation, focus, node.Add(new Signpost())));
        var flow = node.Add(new StationOnboardingFlow(station.Plan.Spot("starter-box")));
        var onboarding = node.Add(new SimulationOnboarding(guidance));
        foreach (var kind in StationOnboardingStep.Order)
            onboarding.tutorials.Add(node.Add(new StationOnboardingStep(kind, flow)));
        onboarding.lessons.Add(node.Add(new StationEndDayOnboarding()));
        onboarding.lessons.Add(node.Add(new StationShelfOnboarding(station.Plan.UnitOf("second-shelf-point", 1))));
        onboarding.lessons.Add(node.Add(new StationExpansionOnboarding(station.Scene.Part("pump-bay-2").Get<StationPlacementArea>()!,
            station.Scene.InChildren<Worker>().First(worker => worker.workerData == FuelWorker.First),
            station.Scene.InChildren<FuelTankSpots>().First().Position(0).Place, station.Plan.UnitOf("freezer-point", 2))));
        onboarding.lessons.Add(node.Add(new StationServiceOnboarding()));
        node.Add(new FreePlayBeforeInvitation());
        station.Scene.Add(node);
    }
}
