namespace Tollaven.Play;

sealed class StraitFacts : IFacts
{
    static int AtTheDock(MarinaBoat.Stage stage) => MarinaFuelDock.Active?.line.Count(boat => boat.stage == stage) ?? 0;

    public Fact[] All =>
    [
        new("afloat", _ => ActiveSet<StraitBoat>.Count()),
        new("dock_waiting", _ => AtTheDock(MarinaBoat.Stage.Waiting)),
        new("dock_filling", _ => AtTheDock(MarinaBoat.Stage.Filling)),
        new("boat_fills", _ => MarinaFuelDock.Active?.Fills ?? 0),
    ];
}
