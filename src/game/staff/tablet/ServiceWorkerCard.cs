using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A business's worker on the tablet: what he does, and what stands between the player and hiring him.</summary>
public sealed class ServiceWorkerCard(ServiceOffer offer) : BusinessCard("Tablet staff service " + offer.product)
{
    public enum Status { Soon, LevelLocked, NeedsBusiness, Buy, Hired }

    const float ImageHeight = 300;

    public Status? status { get; private set; }

    int RequiredLevel => StationExpansionCatalog.Find(offer.expansion)!.requiredLevel;

    Status StatusOf(int level) =>
        StationProductCatalog.IsOwned(StationProductCatalog.Find(offer.product)) ? Status.Hired
        : !StationExpansions.HasContent(offer.expansion) ? Status.Soon
        : StationExpansions.IsOwned(offer.expansion) ? Status.Buy
        : level < RequiredLevel ? Status.LevelLocked
        : Status.NeedsBusiness;

    public void Tick()
    {
        if (StatusOf(The.Stars.level) is var now && now == status)
            return;
        status = now;
        AddArt(Begin(status == Status.Soon, ImageHeight));
        AddWords(offer.title, offer.description, [("Person", "Works forever"), ("Bolt", "No energy to hire"), offer.feature],
            status == Status.Soon, ImageHeight);
        AddAction(Action());
    }

    /// <summary>Behind a lock he is only a shape.</summary>
    void AddArt(Element well)
    {
        var isLocked = status is Status.Soon or Status.LevelLocked;
        well.Add(new Panel(new(0, new Coat(0, isLocked ? "#E2E5E9" : offer.backdrop))));
        well.Add(new TeamPicture([offer.worker], 270) { Tint = isLocked ? "#7385A0" : Colour.White, Opacity = isLocked ? 0.55f : 1 });
        if (isLocked)
            AddLock(well, 194);
        var mark = status switch
        {
            Status.Soon => null,
            Status.LevelLocked => Plate($"LEVEL {RequiredLevel}", "Lock", Pale, Ink, 22),
            Status.Hired => Plate("HIRED", "Check", Colour.White, OwnedInk, 22),
            _ => LevelReached(RequiredLevel),
        };
        if (mark != null)
            well.Add(mark).Put(12, 12, 210, 44);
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
            case Status.NeedsBusiness:
                var unlock = new TabletButton("Unlock " + offer.expansion, BlueFace, ShowBusinesses);
                unlock.Add(Plate($"Unlock {offer.business}", "Expand", default, Colour.White));
                return unlock;
            default:
                var hire = new TabletButton("Buy " + offer.product, Green with { Radius = 19 }, () => { });
                hire.Add(new Label("Hire Forever", Text(26, Colour.White, Align.Centre))).Put(8, 4, Width - 2 * Pad - 16, 38);
                var price = hire.Add(new Label("", Heavy(28, Colour.White, Align.Centre))).Put(8, 40, Width - 2 * Pad - 16, 38);
                hire.Add(new StationOfferPack(offer.product, hire, price));
                return hire;
        }
    }

    void ShowBusinesses() => The.Tablet.Show<TabletExpandPage>().Focus(offer.expansion);
}
