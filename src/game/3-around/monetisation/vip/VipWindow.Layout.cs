using System.Numerics;
using Tollaven.Engine;
using static Tollaven.VipLook;

namespace Tollaven;

// The board has two columns: badge, plans, gifts and the buy button on the left, the perks on the right.
sealed partial class VipWindow
{
    const float Coverage = 0.98f, PerksHeight = 784;

    static readonly Vector2 windowSize = new(2400, 1300);

    /// <summary>The middle of each sparkle on the board, and its size.</summary>
    static readonly (float X, float Y, float Size)[] sparkles =
    [
        (106, 390, 72), (615, 52, 62), (110, 50, 44), (575, 334, 40), (1312, 64, 40), (1340, 90, 34),
        (2230, 126, 48), (508, 466, 38), (858, 458, 32), (1184, 486, 42), (108, 776, 34), (1246, 792, 30),
        (262, 962, 46), (1126, 1078, 38),
    ];

    readonly VipWindowFx fx = new();
    readonly Dictionary<Currency, Element> giftIcons = [];
    /// <summary>Each pair shares one place: the first is shown while the pass is active, the second while it is not.</summary>
    readonly List<(Element Member, Element Sale)> alternatives = [];
    readonly VipPlanTab[] planTabs;
    readonly StationButton buy;
    readonly Element welcome, saveBadge;
    readonly IconView readyIcon = new("Check") { Width = 52 };
    readonly Label giftHeader = new("", Bold(54, Cream).ThinPurple()), readyLabel = new("", Body(42, Colour.White));
    readonly Label legal = new("", Body(27, SoftLavender.Fade(0.85f)) with { Wrap = true }) { Height = 104 };
    readonly LocalizedText date = new("", Body(40, Lavender, Align.Start)) { Height = 54, Margin = new(9, 0, 0, 0) };
    readonly LocalizedText buyLabel = new("", Bold(70, Colour.White).Green()) { Margin = new(45, 11, 45, 19) };
    readonly LocalizedText saveLabel = new("SAVE {0}%", Bold(34, Colour.White).Brown(), 0) { Margin = new(14, 4) };

    public VipWindow() : base("VIP pass")
    {
        Active = false;
        Whole = true;
        Reference = windowSize / Coverage;
        Hit = Hit.Shield;
        FadeOutSeconds = StationWindow.FadeTime;
        var shade = Add(new Panel(new(0, new Coat(0, StationUITheme.BehindWindow))));
        var content = Add(new Element("Content") { Anchor = Anchor.Centre, Offset = new(0, 30), Size = windowSize });
        Add(fx).Bind(content, shade);
        Add(new Watcher(this));

        planTabs = [new(VipPlan.Weekly, "1", Select) { Grow = 1 }, new(VipPlan.Monthly, "2", Select) { Grow = 1 }];
        saveBadge = planTabs[1].Add(new Panel(GoldPlate, "Save badge")
        { Anchor = Anchor.TopRight, Offset = new(6, -40), Size = new(262, 60), Content = { saveLabel } });
        welcome = WelcomeGift();
        buy = BuyButton();

        var board = content.Add(new Panel(Board) { Margin = new(80, 120, 80, 42) });
        board.Add(BoardLight());
        var divider = new Panel(Rule) { Width = 3, Margin = new(0, 56, 0, 42), Opacity = 0.45f };
        board.Add(new Row { Content = { GiftColumn(), divider, PerkColumn() } });
        foreach (var (i, (x, y, size)) in sparkles.Index())
        {
            var sparkle = board.Add(new Glint(size, i % 3 == 0 ? new(1, 0.95f, 0.8f) : Colour.White) { Offset = new(x, y) });
            fx.AddSparkle(sparkle, 1.7f + 0.11f * (37 * i % 10), 0.173f * i % 1);
        }
        board.Add(new CloseButton(Close)
        { Anchor = Anchor.TopRight, Pivot = new(0.91f, 0.17f), Size = new(132), IconSize = 72, Radius = 34 });
    }

    Element BoardLight()
    {
        var light = new Element("Board light") { Margin = 9, Clips = true, ClipRadius = 60 };
        var left = light.Add(new Art("VipGlow", 1500, 1050) { Offset = new(-438, 110), Tint = new(0.47f, 0.2f, 0.85f, 0.42f) });
        fx.AddBreath(left, 0.25f, 4.5f, 0);
        light.Add(new Art("VipGlow", 1150, 950) { Offset = new(656, 240), Tint = new(0.38f, 0.15f, 0.66f, 0.3f) });
        return light;
    }

    Column GiftColumn()
    {
        var title = new Label("VIP PASS", Bold(104, Cream, Align.Start).Purple()) { Height = 144 };
        var plans = new Row { Gap = 18, Margin = new(0, 37, 0, 0), Content = { planTabs[0], planTabs[1] } };
        var head = new Column { Grow = 1, Content = { title, Alternatives(185, ActivePass(), plans) } };
        return new Column("Gifts")
        {
            Width = 1310,
            Padding = new(92, 32, 26, 0),
            Gap = 18,
            Content =
            {
                new Row { Height = 329, Content = { Badge(), head } },
                Centred(66, HeaderLine(1), giftHeader, HeaderLine(-1)),
                DailyGift(),
                Alternatives(98, Centred(0, readyIcon, readyLabel), new Element { Content = { welcome } }),
                buy,
            },
        };
    }

    Element Badge()
    {
        var place = new Element { Width = 559 };
        var glow = place.Add(new Art("VipGlow", 820, 700) { Offset = new(-24, -16), Tint = new(1, 0.74f, 0.32f, 0.32f) });
        fx.AddBreath(glow, 0.35f, 2.6f, 0.2f);
        var badge = place.Add(new Element("Badge") { Anchor = Anchor.Centre, Offset = new(-24, -50), Size = new(490) });
        fx.SetBadge(badge);
        badge.Add(new Art("VipRibbon", 315, 300) { Offset = new(-130, 130) });
        var plate = badge.Add(new Art("VipBadge", 490, 490) { Angle = -7 });
        var letters = Bold(134, GoldTop).Brown() with { Foot = GoldBottom };
        plate.Add(new Label("VIP", letters) { Verbatim = true, Margin = new(100, 0, 100, 36) });
        var face = badge.Add(new Element("Face") { Margin = 85, Clips = true, ClipRadius = 160 });
        fx.AddSweep(face.Add(new Art("VipShine", 130, 560) { Angle = 18, Opacity = 0.85f }), 420, 3.4f, 0.75f, 1.1f);
        return place;
    }

    Column ActivePass()
    {
        var pill = new Row("Active pill") { Height = 76, Margin = new(0, 0, 235, 0), Padding = new(27, 0), Gap = 10 };
        pill.Add(new Panel(Pill) { Floats = true });
        pill.Add(new IconView("CheckWhite") { Width = 46, Tint = PillInk });
        pill.Add(new Label("VIP ACTIVE", Bold(40, PillInk)) { Grow = 1 });
        return new Column { Gap = 19, Content = { pill, date } };
    }

    Row DailyGift()
    {
        var (cash, energy, chips) = StationVip.DailyGift;
        return new Row
        {
            Height = 342,
            Gap = 22,
            Along = 0.5f,
            Content =
            {
                new Art("VipPedestal", 1240, 216) { Floats = true, Anchor = Anchor.Bottom, Offset = new(-16, 0) },
                Gift(Currency.Cash, cash, "CASH"),
                Gift(Currency.Energy, energy, "ENERGY"),
                Gift(Currency.Chips, chips, "CHIPS"),
            },
        };
    }

    Column Gift(Currency currency, int amount, string caption)
    {
        var index = giftIcons.Count;
        var glow = new Art("VipGlow", 380, 340) { Tint = new(0.86f, 0.5f, 1, 0.42f) };
        fx.AddBreath(glow, 0.4f, 2.4f, 0.33f * index);
        var icon = giftIcons[currency] = new IconView($"{currency}") { Anchor = Anchor.Centre, Size = new(250, 200) };
        fx.AddBob(icon, 7, 2.3f, 0.27f * index);
        fx.AddPop(icon, 0.16f + 0.08f * index);
        return new Column
        {
            Width = 330,
            Content =
            {
                new Element { Height = 200, Content = { glow, icon } },
                new Label(StationCurrencyFormatter.Amount(amount), Bold(84, Cream).Purple()) { Height = 96 },
                new Label(caption, Bold(38, Lavender).Purple()) { Height = 46 },
            },
        };
    }

    static Row WelcomeGift()
    {
        var (cash, energy, chips) = StationVip.WelcomeGift;
        return Centred(0, new IconView("Gift") { Width = 52 },
            new LocalizedText("WELCOME GIFT: {0} CASH • {1} ENERGY • {2} CHIPS", Bold(34, WelcomeGold),
                StationCurrencyFormatter.Amount(cash), StationCurrencyFormatter.Amount(energy), StationCurrencyFormatter.Amount(chips)));
    }

    StationButton BuyButton()
    {
        var button = new StationButton("", Style.Buy, OnBuy) { Name = "VIP buy", Radius = 44, Size = new(910, 150) };
        var gleam = button.Add(new Element { Clips = true, ClipRadius = 40, Margin = 6 });
        fx.AddSweep(gleam.Add(new Art("VipShine", 110, 260) { Angle = 18, Opacity = 0.7f }), 560, 2.8f, 0.6f, 0.3f);
        button.Add(buyLabel);
        button.Add(new ButtonKey(button, "take it"));
        fx.SetPulse(button, () => !button.Disabled && !button.IsHeld);
        return button;
    }

    Column PerkColumn()
    {
        var title = new Label("VIP PERKS", Bold(64, GoldTop).ThinPurple() with { Foot = GoldBottom })
        { Height = 84, Margin = new(50, 0, 92, 0) }; // the close button reaches into the column
        var column = new Column("Perks") { Grow = 1, Padding = new(42, 58, 40, 0), Content = { title } };
        var perks = VipPerk.All();
        foreach (var perk in perks)
            column.Add(perk).Height = PerksHeight / perks.Count;
        column.Add(Alternatives(180, ManageLink(), new Column { Padding = new(0, 10), Gap = 15, Content = { legal, LegalLinks() } }));
        return column;
    }

    static Element ManageLink()
    {
        var place = new Element();
        if (Services.Settings.StoreSite != "")
        {
            place.Add(new VipLink("Manage subscription", "manage subscription", Body(44, Lavender), () => ManageUrl, underlined: true)
            { Anchor = Anchor.Centre, Size = new(660, 84) });
        }
        return place;
    }

    static Row LegalLinks()
    {
        var terms = Services.Settings.Terms;
        var policy = Services.Settings.PrivacyPolicy;
        var style = Bold(27, Lavender);
        var links = Centred(46);
        if (terms != "")
            links.Add(new VipLink("TERMS OF USE", "terms", style, () => terms) { Width = 380 });
        if (terms != "" && policy != "")
            links.Add(new Label("•", style));
        if (policy != "")
            links.Add(new VipLink("PRIVACY POLICY", "privacy policy", style, () => policy) { Width = 380 });
        return links;
    }

    /// <summary>Puts two elements in one place. <see cref="Refresh"/> shows the one that applies.</summary>
    Element Alternatives(float height, Element member, Element sale)
    {
        alternatives.Add((member, sale));
        return new Element { Height = height, Content = { member, sale } };
    }

    /// <summary>A row whose parts stay together in the middle, because their width depends on the language.</summary>
    static Row Centred(float height, params ReadOnlySpan<Element> parts)
    {
        var row = new Row { Height = height, Gap = 20, Along = 0.5f };
        foreach (var part in parts)
            row.Add(part);
        return row;
    }

    static Art HeaderLine(int side) => new("VipLineFade", 200, 24) { Scale = new(side, 1, 1) };

    /// <summary>A picture of this window, centred on its anchor.</summary>
    sealed class Art : PictureView
    {
        public Art(string name, float width, float height) : base(Game.App.Assets.Picture("vip/" + name))
        {
            Sizing = Sizing.Stretch;
            (Anchor, Pivot, Size) = (Anchor.Centre, new(0.5f), new(width, height));
        }
    }
}
