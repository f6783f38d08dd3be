using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>
/// A worker's card on the tablet. It shows what they do, and what the player still needs to hire them for good. Without a store, it
/// explains shifts instead, and shows whether the worker is at work or resting.
/// </summary>
public sealed class ServiceWorkerCard(WorkerData worker) : BusinessCard("Tablet staff service " + worker.identifier)
{
    public enum Status { Soon, LevelLocked, NeedsBusiness, Buy, Hired, AtWork, Resting }

    const float ImageHeight = 300;

    /// <summary>The business where they work. Null for the station's own team.</summary>
    readonly StationExpansionCatalog.Entry? workplace = StationExpansionCatalog.WorkplaceOf(worker);

    Label? timeLeft;

    public Status? status { get; private set; }

    int RequiredLevel => workplace?.requiredLevel ?? 1;

    Status StatusOf(int level) =>
        StationProductCatalog.IsOwned(StationProductCatalog.Find(worker.identifier)) ? Status.Hired
        : workplace != null && !StationExpansions.HasContent(workplace.id) ? Status.Soon
        : workplace == null || StationExpansions.IsOwned(workplace.id) ? AvailableStatus
        : level < RequiredLevel ? Status.LevelLocked
        : Status.NeedsBusiness;

    Status AvailableStatus => Services.HasStore ? Status.Buy
        : Worker.Named(worker.name) is { IsOnDuty: true } ? Status.AtWork
        : Status.Resting;

    public void Tick()
    {
        if (StatusOf(The.Stars.level) is var now && now != status)
            Draw(now);
        if (status == Status.AtWork)
            timeLeft!.ShowTime((int)MathF.Ceiling(Worker.Named(worker.name)!.shift.GetRemainingWorkingTime()));
    }

    void Draw(Status now)
    {
        status = now;
        AddArt(Begin(status == Status.Soon, ImageHeight));
        (string, string)[] terms = Services.HasStore || status == Status.Hired
            ? [("Person", "Works forever"), ("Bolt", "No energy to hire")]
            : [("Person", $"{WorkerData.ShiftSeconds / 60:0} minutes a shift"), ("Bolt", "Costs a little energy")];
        AddWords(worker.workerDescription, worker.Description, worker.Feature is { } feature ? [.. terms, feature] : terms,
            status == Status.Soon, ImageHeight);
        AddAction(Action());
    }

    /// <summary>Adds the worker's picture. It is greyed out behind a lock if they can't be hired yet.</summary>
    void AddArt(Element well)
    {
        var isLocked = status is Status.Soon or Status.LevelLocked;
        well.Add(new Panel(new(0, new Coat(0, isLocked ? "#E2E5E9" : worker.Backdrop))));
        well.Add(new TeamPicture([worker.name], 270) { Tint = isLocked ? "#7385A0" : Colour.White, Opacity = isLocked ? 0.55f : 1 });
        if (isLocked)
            AddLock(well, 194);
        var mark = status switch
        {
            Status.Soon => null,
            Status.LevelLocked => Plate($"LEVEL {RequiredLevel}", "Lock", Pale, Ink, 22),
            Status.Hired => Plate("HIRED", "Check", Colour.White, OwnedInk, 22),
            _ when workplace == null => null,
            _ => LevelReached(RequiredLevel),
        };
        if (mark != null)
            AddMark(well, mark);
    }

    Element Action()
    {
        switch (status)
        {
            case Status.Soon:
                return ComingSoon();
            case Status.LevelLocked:
                return ReachLevel(RequiredLevel);
            case Status.Hired:
                return Plate("Hired Forever", "Check", Pale, OwnedInk);
            case Status.AtWork:
                var plate = Plate("At work", "Check", Pale, OwnedInk);
                timeLeft = plate.Add(new Label("", Text(26, OwnedInk) with { EvenDigits = true }));
                return plate;
            case Status.Resting:
                return Plate("Resting", "Clock", Pale, NavInk);
            case Status.NeedsBusiness:
                var unlock = new TabletButton("Unlock " + workplace!.id, BlueFace, ShowBusinesses);
                unlock.Add(Plate($"Unlock {workplace.shortTitle}", "Expand", default, Colour.White));
                return unlock;
            default:
                var hire = new TabletButton("Buy " + worker.identifier, Green with { Radius = 19 }, () => { });
                hire.Add(new Label("Hire Forever", Text(26, Colour.White, Align.Centre))).Put(8, 4, Width - 2 * Pad - 16, 38);
                var price = hire.Add(new Label("", Heavy(28, Colour.White, Align.Centre))).Put(8, 40, Width - 2 * Pad - 16, 38);
                hire.Add(new StationOfferPack(worker.identifier, hire, price));
                return hire;
        }
    }

    void ShowBusinesses() => The.Tablet.Show<TabletExpandPage>().Focus(workplace!.id);
}
