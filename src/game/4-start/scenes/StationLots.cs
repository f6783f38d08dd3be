namespace Tollaven;

/// <summary>The lots of businesses that are still for sale, and everything else that disappears when the player buys one.</summary>
static class StationLots
{
    public static void Build(Station station)
    {
        var (scene, plan) = (station.Scene, station.Plan);
        foreach (var id in plan.Standing)
        {
            if (plan.Find(id, "until") is { } business)
                scene.Part(id).Add(new UntilOwned(business.GetString()!));
        }
        foreach (var entry in StationExpansionCatalog.entries.Where(entry => !StationExpansions.IsOwned(entry.id)))
            scene.Add(ExpansionLot.Make(entry)).Add(new UntilOwned(entry.id));
    }
}
