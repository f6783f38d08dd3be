using Tollaven.Engine;

namespace Tollaven;

/// <summary>Starts all areas of the game and opens its first scene.</summary>
public static class Startup
{
    /// <summary>
    /// The order matters for <see cref="Area.Reset"/>, <see cref="Area.Start"/> and <see cref="Area.Grow"/>. The tablet also lists the
    /// workers of the businesses in this order.
    /// </summary>
    public static readonly Area[] Areas =
    [
        new FoundationArea(),
        new ServicesArea(),
        new PerformanceArea(),
        new WalletsArea(),
        new UiArea(),
        new AdvertsArea(),
        new ProgressionArea(),
        new TasksArea(),
        new PlayerArea(),
        new FurnitureArea(),
        new MarketArea(),
        new CheckoutArea(),
        new VehiclesArea(),
        new BusinessesArea(),
        new RentArea(),
        new CoffeeShopArea(),
        new BakeryArea(),
        new ClothingStoreArea(),
        new CarWashArea(),
        new ChargingArea(),
        new StaffArea(),
        new StraitArea(),
        new HarbourArea(),
        new TabletArea(),
        new StoreArea(),
        new StoryArea(),
        new OnboardingArea(),
        new CasinoArea(),
        new SlotsArea(),
        new TablesArea(),
        new ConsentArea(),
        new AnalyticsArea(),
        new MonetisationArea(),
        new PromotionArea(),
        new DebuggingArea(),
    ];

    /// <summary>
    /// Fills the catalogue of businesses even before the first start, because <see cref="SkipLessons"/> needs it to prepare a saved game.
    /// </summary>
    static Startup() => StationExpansionCatalog.Fill([.. Businesses.Select(area => area.Business)]);

    public static IEnumerable<DebugOption> DebugOptions => Areas.SelectMany(area => area.DebugOptions);
    public static IEnumerable<IBusiness> Businesses => Areas.OfType<IBusiness>();
    public static IEnumerable<TabletEntry> TabletEntries => Areas.OfType<IOnTablet>().SelectMany(area => area.TabletEntries);

    /// <summary>Marks all stories and lessons as finished.</summary>
    public static void SkipLessons(Store store) => Array.ForEach(Areas, area => area.SkipLessons(store));

    public static void Start(App app)
    {
        Game.Begin(app);
        BootGame.FilterReleaseLogs();
        foreach (var area in Areas)
        {
            foreach (var binding in area.Keys)
                app.Input.Keys[binding.Action] = binding.Keys;
            area.Reset();
        }
        foreach (var area in Areas)
            area.Start(Game.Lasting);
        BootScene.Open(app);
    }

    /// <summary>
    /// Restarts the game inside the same window. No scene exists in between, so that <paramref name="between"/> can change the saved game.
    /// </summary>
    public static void Restart(Action? between = null) => Game.App.Post(() =>
    {
        var app = Game.App;
        while (app.World.Scenes.Count > 0)
            app.World.Scenes[^1].Close();
        SaveQueue.Finish(); // the next scenes read what the last ones have saved
        between?.Invoke();
        Start(app);
    });
}
