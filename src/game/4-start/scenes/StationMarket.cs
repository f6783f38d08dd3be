using Tollaven.Engine;

namespace Tollaven;

/// <summary>The market with its door, register, cabinets and television, and all boxes.</summary>
static class StationMarket
{
    const float TelevisionDepth = 0.15f; // metres, just in front of the picture that is part of the model

    public static void Build(Station station)
    {
        var (scene, plan, parts) = (station.Scene, station.Plan, station.Parts);
        scene.Add(MarketDoor.Make(scene.Part("market"), plan.Area("market-door-zone")));
        scene.Add(new Node("Market")).Add(new TollavenMarketComponents());

        var hud = parts.uiComponents.Node;
        parts.boxButtons = hud.Add(new BoxButtons(parts.playerComponents));
        parts.boxInformationUI = hud.Add(new BoxInformationUI());
        parts.uiComponents.keptClear.Add(parts.boxInformationUI);
        parts.uiComponents.clickableUIList.AddGroup(parts.boxButtons);

        var counter = plan.Area("register-counter");
        scene.Add(Props.Make("register", Layers.Interactable).At(counter.Centre with { Y = counter.Least.Y }, plan.Spot("register").Yaw));

        parts.cabinetSaveLoad = new();
        parts.cabinetSaveLoad.InitializeContents(scene);

        parts.boxSaveLoad = new();
        parts.boxSaveLoad.InitializeContents(scene);
        var bin = plan.Spot("rubbish-bin");
        scene.Add(RubbishBin.Make().At(bin.Place, bin.Yaw));

        var set = plan.Spot("market-tv");
        var picture = scene.Add(CrossPromoScreen.Make("MarketTV").At(set.Place, set.Yaw));
        picture.Position += picture.Forward * TelevisionDepth;
    }
}
