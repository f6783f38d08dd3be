using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino's door, the journey inside, and the story of the first visit.</summary>
static class StationCasino
{
    public static void Build(Station station)
    {
        var spot = station.Plan.Spot("casino-door");
        station.Scene.Add(CasinoDoor.MakeEntrance().At(spot.Place, spot.Yaw)).Add(CasinoAtmosphere.AtDoor());
        station.Scene.Add(new Node("Casino scene travel")).Add(new CasinoSceneTravel(CasinoScene.Build));
        var ui = station.Parts.uiComponents;
        ui.stationOnly.AddRange([ui.fuel, ui.topPlace, (Element)ui.Node.Part("Deliveries")]);
        ui.stationOnly.AddRange(ui.Node.Children.OfType<FuelEmptyHudWarning>());

        var view = station.Scene.Add(new CasinoIntroPresentation());
        ui.keptClear.AddRange(view.Cards);
        var meetingPlace = new CasinoMeetingPlace(station.Plan.Area("market-floor"));
        station.Scene.Add(new Node("Casino neighbour invitation")).Add(new CasinoIntroCoordinator(view, meetingPlace));
    }
}
