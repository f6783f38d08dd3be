using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Opens one window after the other and checks its texts in all fifteen languages.</summary>
public sealed class EveryWindowTests() : StationTest(new Visit
{
    Settings = ["partner = Veltrix", "terms = https://example.org"],
    Window = true, // how clearly letters stand out is measured on pictures
    Hidden = true,
})
{
    /// <summary>Windows that are always in English: the developers' panel, and one for the slot machine.</summary>
    static readonly Type[] english = [typeof(DebugPanel), typeof(SlotMachineTextDebugUI)];

    readonly HashSet<Type> read = [];
    readonly SortedSet<string> misprints = [];

    T One<T>() => Station.Below().OfType<T>().Single();

    static void Debug(string name) => Startup.DebugOptions.Single(option => option.Name == name).Run!();

    /// <summary>Each visit begins with all windows closed. The texts are checked after every step.</summary>
    Action[][] Visits =>
    [
        [() => One<BuyWorkerUI>().Open(ActiveSet<Worker>.Snapshot([])[0])],
        [() => Player.Tap("O"), () => Player.Tap("1"), () => Player.Tap("3")],
        [() => Purchases.Buy(StationProductCatalog.Workers[0].Id)],
        [() => { The.Stars.JumpToLevel(20); Player.Tap("Tab"); }, .. Tabs("Expand")], // what the player can't afford yet
        .. ActiveSet<ShopRenovation>.Snapshot([]).Select(shop => (Action[])[() => EnterHalfRenovated(shop), () => Player.Tap("L")]),
        [Player.Grow],
        [() => Player.Tap("P"), () => Player.ClickOn("LANGUAGE")],
        [() => Player.Tap("P"), () => Player.ClickOn("PRIVACY SETTINGS")],
        [() => Player.Tap("T"), () => Player.Tap("2"), () => Player.Tap("3")],
        [() => Player.Tap("Tab"), .. Tabs("Furniture", "Fuel Products", "Equipment", "EV Charging", "Staff", "Services")],
        [() => Player.Tap("Tab"), .. Tabs("Packs", "Expand", "Statistics", "Messages")],
        [() => Player.Tap("H"), .. Tabs("Furniture", "Staff", "Expand")],
        [() => One<PricePanel>().Open(Catalogue.Items.First(item => item.maxUnitSalePrice > item.unitPurchasePrice))],
        [() => The.ChipExchange.Open()],
        [() => One<MoneyRewardPopupView>().Show(1250, () => { })],
        [() => One<NewDayEnergyUI>().OpenUI(The.Day.day + 1)],
        [() => The.Stars.IncreaseExp(The.Stars.ExpToNextLevel, showUI: false)],
        [() => Player.Tap("V")],
        [() => Station.Add(new LostGameWindow(Path.Combine(Player.Data, "store.json"))).Open()],
        [() => Station.Add(new UnsavedWindow()).Ask(DateTime.Now)],
        [() => Debug("Rate_Us")],
        [() => Debug("Ask_For_Reminders")],
        [() => Debug("Watch_Advert")],
        [() => { One<DayEndPresentation>().Present(new()); Player.Wait(5); }],
    ];

    static void EnterHalfRenovated(ShopRenovation shop)
    {
        StationExpansions.Grant(shop.Shop.Id);
        shop.Renovate("2211");
        SetCash(20000);
        The.Player.playerScript.PlaceAt(shop.Gate, 180);
    }

    IEnumerable<Action> Tabs(params string[] names) => names.Select(name => (Action)(() => Player.ClickOn(name)));

    [Fact]
    public void TextsOfEveryWindowAndPageReadWell()
    {
        Player.Wait(1);
        foreach (var steps in Visits)
        {
            foreach (var step in steps)
            {
                step();
                Player.Wait(1.5);
                misprints.UnionWith(Player.MisprintsInAnyLanguage());
                misprints.UnionWith(Player.FaintTexts());
                read.UnionWith(Player.Labels().SelectMany(Around));
            }
            for (var i = 0; i < 4 && Window != ""; i++)
            {
                Player.Tap("Escape");
                Player.Wait(0.6);
            }
            Assert.Equal("", Window);
        }
        misprints.UnionWith(StationExpansionCatalog.entries.SelectMany(entry => Said(entry.lines))
            .Concat(ActiveSet<ShopRenovation>.Snapshot([]).SelectMany(each => Said(each.Shop))).Where(text => !Loc.Has(text)));

        Assert.True(misprints.Count == 0, string.Join('\n', misprints));
        Assert.Empty(typeof(StationWindow).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && (type.IsSubclassOf(typeof(StationWindow)) || type.IsSubclassOf(typeof(TabletPage))))
            .Except(read).Except(english));
    }

    [Fact]
    public void HudRegisterAndPlacingTextsStandOutFromTheirBackground()
    {
        void AssertReadsClearly() => Assert.Empty(Player.FaintTexts());
        Player.Wait(1);
        AssertReadsClearly();

        Shortcuts.LineUp(4);
        Player.WalkTo(Player.PlaceOf("register-stand"));
        Player.Aim(Player.PlaceOf("register"));
        Player.Use();
        Assert.True(Player.Until(() => One<RegisterPanel>().IsVisible, 5));
        Player.Wait(1);
        AssertReadsClearly();
        Player.Tap("Escape");
        Player.Wait(1);

        FurnitureArea.DeliverAtOnce(nameof(Furnitures.FurnitureTypes.Shelf2));
        Assert.True(Player.Until(() => ActiveSet<FurnitureBox>.Count() > 0, 5));
        Player.Wait(2);
        Assert.True(new Shopkeeper(Player).UnpackCrate());
        Player.Wait(1);
        Assert.NotNull(The.Station.objectPlacer.Objection);
        AssertReadsClearly();
    }

    /// <summary>What the helper says about a business. It would take hours of play to hear all of it.</summary>
    static IEnumerable<string> Said(StationExpansionCatalog.HelperLines? lines) => lines == null ? [] :
        ((Instruction[])[new(lines.Afford), lines.Unlock, lines.Meet, lines.Free])
            .SelectMany(line => new[] { line.Title, line.Body }).Where(text => text is { Length: > 0 });

    static IEnumerable<string> Said(RentedShop shop) => [shop.OpenToast, shop.Visit.Title, shop.Visit.Body, shop.CloseTablet];

    static IEnumerable<Type> Around(Node? node)
    {
        for (; node != null; node = node.Parent)
            yield return node.GetType();
    }
}
