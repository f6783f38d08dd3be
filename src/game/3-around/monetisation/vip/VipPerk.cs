using Tollaven.Engine;
using static Tollaven.VipLook;

namespace Tollaven;

/// <summary>One of the pass's benefits in the VIP window: its picture, its name and a sentence about it.</summary>
sealed class VipPerk : Row
{
    VipPerk(Element picture, string title, string detail, params object[] args) : base(title)
    {
        Gap = 21;
        picture.Anchor = Anchor.Centre;
        Add(new Element { Width = 206, Content = { picture } });
        var sentence = Body(31, SoftLavender, Align.Start) with { Wrap = true, Down = Align.Start, LineHeight = 1.2f };
        var texts = Add(new Column { Grow = 1, Along = 0.5f, Gap = 9, Padding = new(0, 21, 0, 0) });
        texts.Add(new LocalizedText(title, Bold(44, Colour.White, Align.Start).ThinPurple(), args) { Height = 54 });
        texts.Add(new LocalizedText(detail, sentence, args) { Height = 92 });
        Add(new Panel(Rule) { Floats = true, Anchor = Anchor.BottomSide, Height = 3, Opacity = 0.32f });
    }

    public static List<VipPerk> All()
    {
        var twice = new Panel(GoldPlate) { Size = new(178, 118) };
        twice.Add(new Label("x2", Bold(64, PlateInk).Brown()) { Verbatim = true });
        var worker = new PictureView(Game.App.Assets.Picture("staff/Worker_Fueler")) { Size = new(160) };
        List<VipPerk> perks =
        [
            new(twice, "x2 REWARDS WITHOUT ADS", "Day, level and rent rewards x2. Quick delivery without ads."),
            new(new IconView("Gift") { Size = new(136) }, "{0} FREE CLAIMS A DAY", "Each for cash, chips, money case and stock.",
                StationVip.DailyFreeClaims),
            new(worker, "{0} FREE WORKER A DAY", "Run {0} worker for free every day.", StationVip.DailyFreeShifts),
        ];
        if (Adverts.Forced)
            perks.Insert(0, new(new IconView("NoAds") { Size = new(140) }, "NO FORCED ADS", "No interstitials or banners."));
        return perks;
    }
}
