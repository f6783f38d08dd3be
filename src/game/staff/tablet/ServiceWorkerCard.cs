using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A business's worker on the tablet: what he does, and what stands between the player and hiring him.</summary>
public sealed class ServiceWorkerCard(ServiceOffer offer) : Element("Tablet staff service " + offer.product)
{
    public enum Status { Soon, LevelLocked, NeedsBusiness, Buy, Hired }

    const float Pad = 22, ImageHeight = 300, ButtonHeight = 84;

    static readonly Colour Dark = "#2C3E57", DarkTitle = "#3A5070", HiredInk = "#157A2A", Pale = "#EFF0F1";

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
        DestroyChildren();
        Add(new Panel(status == Status.Soon ? new(22, new Coat(0, "#FFFFFF"), new Coat(2, "#EEF1F5")) : White));
        AddArt();

        var words = Add(new Column { Gap = 12, Margin = new(Pad, ImageHeight + Pad, Pad, ButtonHeight + Pad) });
        words.Add(new Label(offer.title, Text(31, status == Status.Soon ? DarkTitle : Ink) with { Wrap = true, Lines = 2 }));
        words.Add(new Label(offer.description, Plain(22, NavInk) with { Wrap = true, Lines = 3 }) { Height = 80 });
        foreach (var (icon, text) in ((string, string)[])[("Person", "Works forever"), ("Bolt", "No energy to hire"), offer.feature])
        {
            var line = words.Add(new Row { Height = 54, Gap = 12 });
            line.Add(new Panel(new(19, new Coat(0, "#E3EEFA"))) { Size = new(38) }).Add(Icon(icon, Blue, 8));
            line.Add(new Label(text, Plain(21, Ink) with { Wrap = true, Lines = 2 }) { Grow = 1 });
        }
        Add(Action()).Put(Pad, Height - ButtonHeight - Pad, Width - 2 * Pad, ButtonHeight);
    }

    /// <summary>Behind a lock he is only a shape.</summary>
    void AddArt()
    {
        var isLocked = status is Status.Soon or Status.LevelLocked;
        var well = Add(new Element("Art") { Clips = true, ClipRadius = 22 }.Put(0, 0, Width, ImageHeight));
        well.Add(new Panel(new(0, new Coat(0, isLocked ? "#E2E5E9" : offer.backdrop))));
        well.Add(new TeamPicture([offer.worker], 270) { Tint = isLocked ? "#7385A0" : Colour.White, Opacity = isLocked ? 0.55f : 1 });
        if (isLocked)
        {
            well.Add(new Panel(new(48, new Coat(0, "#FFFFFFB3"), new Coat(3, "#4A6285")))).Put(Width / 2 - 48, 194, 96, 96)
                .Add(Icon("LockWhite", margin: 24));
        }
        var mark = status switch
        {
            Status.Soon => null,
            Status.LevelLocked => Plate($"LEVEL {RequiredLevel}", "Lock", Pale, Ink, 22),
            Status.Hired => Plate("HIRED", "Check", Colour.White, HiredInk, 22),
            _ => Plate($"LEVEL {RequiredLevel}", "CheckWhite", "#24B83F", Colour.White, 22),
        };
        if (mark != null)
            well.Add(mark).Put(12, 12, 170, 44);
    }

    Element Action()
    {
        switch (status)
        {
            case Status.Soon:
                return Plate("Coming Soon", "LockWhite", Dark, Colour.White);
            case Status.LevelLocked:
                return Plate($"Reach Level {RequiredLevel}", "Lock", Pale, NavInk);
            case Status.Hired:
                return Plate("Hired Forever", "Check", Pale, HiredInk);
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

    static void ShowBusinesses()
    {
        if (Startup.TabletEntries.FirstOrDefault(entry => entry.Title == "Expand") is { } expand)
            OrderComponents.Instance!.orderComputerUI.OnboardingTablet.Select(expand);
    }

    static Element Plate(string text, string icon, Colour face, Colour ink, float size = 26)
    {
        var plate = new Row(text) { Gap = 10, Along = 0.5f, Padding = new(12, 2) };
        plate.Add(new Panel(new(19, new Coat(0, face))) { Floats = true });
        plate.Add(Icon(icon)).Size = new(size + 4);
        plate.Add(new Label(text, Text(size, ink) with { Wrap = true, Lines = 2 }));
        return plate;
    }
}
