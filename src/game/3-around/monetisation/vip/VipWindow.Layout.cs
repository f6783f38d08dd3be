using System.Numerics;
using Tollaven.Engine;
using static Tollaven.VipLook;

namespace Tollaven;

// What stands where. Places count from the middle of the window, right and up.
sealed partial class VipWindow
{
    const float BoardY = -39, GiftX = -438, PerksX = 656, ReadyY = -346;
    const float Coverage = 0.98f, ContentDrop = 30;

    static readonly Vector2 windowSize = new(2400, 1300);

    static readonly Vector3[] sparkles =
    [
        new(-1014, 140, 72), new(-505, 478, 62), new(-1010, 480, 44), new(-545, 196, 40), new(192, 466, 40), new(220, 440, 34),
        new(1110, 404, 48), new(-612, 64, 38), new(-262, 72, 32), new(64, 44, 42), new(-1012, -246, 34), new(126, -262, 30),
        new(-858, -432, 46), new(6, -548, 38),
    ];

    readonly VipWindowFx fx = new();
    readonly Element content;
    /// <summary>What is shown only while the pass lasts, and only while it does not.</summary>
    readonly Element member = new("Member"), sale = new("Sale");
    readonly Dictionary<Currency, Element> giftIcons = [];
    readonly VipPlanTab[] planTabs;
    readonly StationButton buy;
    int perks;
    readonly Element welcome, readyIcon, saveBadge;
    readonly Label giftHeader, readyLabel, legal;
    readonly LocalizedText date, buyLabel, saveLabel;

    public VipWindow() : base("VIP pass")
    {
        Active = false;
        Whole = true;
        Reference = windowSize / Coverage;
        Hit = Hit.Shield;
        Lingers = StationWindow.FadeTime;
        var shade = Add(new Panel(new(0, new Coat(0, StationUITheme.BehindWindow))));
        content = Add(new Element("Content").Around(0, -ContentDrop, windowSize.X, windowSize.Y));
        Add(fx).Bind(content, shade);
        Add(new Watcher(this));

        BuildBoard();
        BuildBadge();
        content.Add(new Label("VIP PASS", Bold(104, Cream, Align.Start).Purple())).Around(-154, 426, 628, 124);
        giftHeader = new("", Bold(54, Cream).ThinPurple());
        content.Add(Line(GiftX, 118, 1180, 66, HeaderLine(1), giftHeader, HeaderLine(-1)));
        content.Add(new Art("VipPedestal")).Around(-448, -275, 1240, 216);
        Reward(Currency.Cash, -790, StationVip.DailyGift.Cash, "CASH");
        Reward(Currency.Energy, GiftX, StationVip.DailyGift.Energy, "ENERGY");
        Reward(Currency.Chips, -86, StationVip.DailyGift.Chips, "CHIPS");
        BuildPerks();

        buy = content.Add(new StationButton("", Style.Buy, OnBuy) { Name = "VIP buy", Radius = 44 }.Around(-426, -486, 910, 150));
        var gleam = buy.Add(new Element { Clips = true, ClipRadius = 40, Margin = 6 });
        fx.AddSweep(gleam.Add(Shine(0.7f).Around(0, 5, 110, 260)), 560, 2.8f, 0.6f, 0.3f);
        buyLabel = buy.Add(new LocalizedText("", Bold(70, Colour.White).Green())).Around(0, 4, 820, 120);
        buy.Add(new ButtonKey(buy, "take it"));
        fx.SetPulse(buy, () => !buy.Disabled && !buy.IsHeld);

        content.Add(member);
        var pill = member.Add(new Panel(Pill, "Active pill").Around(-266, 316, 400, 76));
        pill.Add(new IconView("CheckWhite") { Tint = PillInk }).Around(-150, 0, 46, 46);
        pill.Add(new Label("VIP ACTIVE", Bold(40, PillInk))).Around(28, 1, 290, 62);
        date = member.Add(new LocalizedText("", Body(40, Lavender, Align.Start))).Around(-150, 232, 620, 54);
        readyIcon = new IconView("Check") { Size = new(52) };
        readyLabel = new("", Body(42, Colour.White));
        member.Add(Line(GiftX, ReadyY, 1100, 58, readyIcon, readyLabel));
        if (Services.Settings.StoreSite != "")
        {
            member.Add(Link("Manage subscription", "manage subscription", Body(44, Lavender), () => ManageUrl, underlined: true))
                .Around(PerksX, -482, 660, 84);
        }

        content.Add(sale);
        planTabs =
        [
            sale.Add(new VipPlanTab(VipPlan.Weekly, "1", Select).Around(-316, 243, 310, 148)),
            sale.Add(new VipPlanTab(VipPlan.Monthly, "2", Select).Around(12, 243, 310, 148)),
        ];
        saveBadge = planTabs[1].Add(new Panel(GoldPlate, "Save badge").Around(30, 84, 262, 60));
        saveLabel = saveBadge.Add(new LocalizedText("SAVE {0}%", Bold(34, Colour.White).Brown(), 0) { Margin = new(14, 4) });
        var (cash, energy, chips) = StationVip.WelcomeGift;
        var gifts = new LocalizedText("WELCOME GIFT: {0} CASH • {1} ENERGY • {2} CHIPS", Bold(34, WelcomeGold),
            StationCurrencyFormatter.Amount(cash), StationCurrencyFormatter.Amount(energy), StationCurrencyFormatter.Amount(chips));
        welcome = sale.Add(Line(GiftX, ReadyY, 1180, 58, new IconView("Gift") { Size = new(52) }, gifts));
        legal = sale.Add(new Label("", Body(27, SoftLavender.Fade(0.85f)) with { Wrap = true })).Around(PerksX, -458, 840, 104);
        BuildLinks();

        foreach (var (i, at) in sparkles.Index())
        {
            var sparkle = content.Add(new Glint(at.Z, i % 3 == 0 ? new(1, 0.95f, 0.8f) : Colour.White));
            fx.AddSparkle(sparkle.Around(at.X, at.Y, at.Z, at.Z), 1.7f + 0.11f * (37 * i % 10), 0.173f * i % 1);
        }
        content.Add(new CloseButton(Close) { IconSize = 72, Radius = 34 }.Around(1066, 486, 132, 132));
    }

    void BuildBoard()
    {
        content.Add(new Panel(Board)).Around(0, BoardY, 2240, 1138);
        var light = content.Add(new Element("Board light") { Clips = true, ClipRadius = 60 }.Around(0, BoardY, 2222, 1120));
        fx.AddBreath(light.Add(Glow(new(0.47f, 0.2f, 0.85f, 0.42f)).Around(GiftX, -110, 1500, 1050)), 0.25f, 4.5f, 0);
        light.Add(Glow(new(0.38f, 0.15f, 0.66f, 0.3f))).Around(PerksX, -240, 1150, 950);
        content.Add(new Panel(Rule) { Opacity = 0.45f }).Around(190, -46, 3, 1040);
    }

    void BuildBadge()
    {
        fx.AddBreath(content.Add(Glow(new(1, 0.74f, 0.32f, 0.32f)).Around(-772, 350, 820, 700)), 0.35f, 2.6f, 0.2f);
        var badge = content.Add(new Element("Badge").Around(-772, 384, 10, 10));
        fx.SetBadge(badge);
        badge.Add(new Art("VipRibbon")).Around(-130, -130, 315, 300);
        var plate = badge.Add(new Art("VipBadge").Around(0, 0, 490, 490));
        plate.Angle = -7;
        plate.Add(new Label("VIP", Bold(134, GoldTop).Brown() with { Foot = GoldBottom }) { Verbatim = true }).Around(0, 18, 290, 150);
        var face = badge.Add(new Element("Face") { Clips = true, ClipRadius = 160 }.Around(0, 0, 320, 320));
        fx.AddSweep(face.Add(Shine(0.85f).Around(0, 0, 130, 560)), 420, 3.4f, 0.75f, 1.1f);
    }

    void Reward(Currency currency, float x, int amount, string caption)
    {
        var index = giftIcons.Count;
        fx.AddBreath(content.Add(Glow(new(0.86f, 0.5f, 1, 0.42f)).Around(x, -26, 380, 340)), 0.4f, 2.4f, 0.33f * index);
        var icon = giftIcons[currency] = content.Add(new IconView($"{currency}").Around(x, -32, 250, 200));
        fx.AddBob(icon, 7, 2.3f, 0.27f * index);
        fx.AddPop(icon, 0.16f + 0.08f * index);
        content.Add(new Label(StationCurrencyFormatter.Amount(amount), Bold(84, Cream).Purple())).Around(x, -182, 330, 96);
        content.Add(new Label(caption, Bold(38, Lavender).Purple())).Around(x, -250, 330, 50);
    }

    void BuildPerks()
    {
        content.Add(new Label("VIP PERKS", Bold(64, GoldTop).ThinPurple() with { Foot = GoldBottom })).Around(PerksX - 20, 428, 700, 84);
        var twice = new Panel(GoldPlate) { Size = new(178, 118) };
        twice.Add(new Label("x2", Bold(64, PlateInk).Brown()) { Verbatim = true });
        if (Adverts.Forced)
            Perk(new IconView("NoAds") { Size = new(140) }, "NO FORCED ADS", "No interstitials or banners.");
        Perk(twice, "x2 REWARDS WITHOUT ADS", "Day, level and rent rewards x2. Quick delivery without ads.");
        Perk(new IconView("Gift") { Size = new(136) }, "{0} FREE CLAIMS A DAY", "Each for cash, chips, money case and stock.",
            StationVip.DailyFreeClaims);
        var worker = new PictureView(Game.App.Assets.Picture("staff/Worker_Fueler")) { Size = new(160) };
        Perk(worker, "{0} FREE WORKER A DAY", "Run {0} worker for free every day.", StationVip.DailyFreeShifts);
    }

    void Perk(Element icon, string title, string detail, params object[] args)
    {
        var room = Adverts.Forced ? 196 : 784 / 3;
        var y = 388 - room / 2 - room * perks++;
        content.Add(icon).Around(338, y, icon.Width, icon.Height);
        content.Add(new LocalizedText(title, Bold(44, Colour.White, Align.Start).ThinPurple(), args)).Around(772, y + 40, 620, 54);
        var small = Body(31, SoftLavender, Align.Start) with { Wrap = true, Down = Align.Start, LineHeight = 1.2f };
        content.Add(new LocalizedText(detail, small, args)).Around(772, y - 42, 620, 92);
        content.Add(new Panel(Rule) { Opacity = 0.32f }).Around(PerksX, y - room / 2, 832, 3);
    }

    void BuildLinks()
    {
        var terms = Services.Settings.Terms;
        var policy = Services.Settings.PrivacyPolicy;
        var style = Bold(27, Lavender);
        var links = sale.Add(Line(PerksX, -548, 840, 46));
        if (terms != "")
            links.Add(Link("TERMS OF USE", "terms", style, () => terms)).Width = 380;
        if (terms != "" && policy != "")
            links.Add(new Label("•", style));
        if (policy != "")
            links.Add(Link("PRIVACY POLICY", "privacy policy", style, () => policy)).Width = 380;
    }

    Button Link(string text, string key, TextStyle style, Func<string> address, bool underlined = false)
    {
        var link = new Button(() => WebPage.Open(address()), text);
        var words = link.Add(new Row { Anchor = Anchor.Centre, Gap = 16, Padding = new(0, 6), Content = { new Label(text, style) } });
        if (underlined)
        {
            words.Add(new Chevron(style.Colour) { Size = new(0.7f * style.Size) });
            words.Add(new Panel(Rule) { Floats = true, Anchor = Anchor.BottomSide, Height = 3 });
        }
        words.Add(new KeyCap(key)).Order = 0;
        link.Add(new ButtonKey(link, key, shown: false));
        link.Add(new ButtonFeel(link));
        return link;
    }

    /// <summary>Side by side around a middle, however wide the language makes them.</summary>
    static Row Line(float x, float y, float width, float height, params Element[] parts)
    {
        var row = new Row { Gap = 20, Along = 0.5f }.Around(x, y, width, height);
        foreach (var part in parts)
            row.Add(part);
        return row;
    }

    static PictureView HeaderLine(int side) => new Art("VipLineFade") { Size = new(200, 24), Scale = new(side, 1, 1) };
    static PictureView Glow(Colour tint) => new Art("VipGlow") { Tint = tint };
    static PictureView Shine(float opacity) => new Art("VipShine") { Opacity = opacity, Angle = 18 };

    sealed class Art : PictureView
    {
        public Art(string name) : base(Game.App.Assets.Picture("vip/" + name)) => Sizing = Sizing.Stretch;
    }
}
