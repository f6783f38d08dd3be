using System.Numerics;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class TelevisionTests() : StationTest(Start.Open,
    "brambleford_page = https://games.example/brambleford", "kestrelmoor_page = https://shop.example/?id=km&referrer={referrer}")
{
    static readonly Vector3 before = new(1, 0.42f, -2);

    CrossPromoScreen Screen => Station.InChildren<CrossPromoScreen>().Single();
    static bool IsChecked => Game.Store.Has(CrossPromoInstallAttribution.CheckedKey);

    static int Reports(string what) => Services.Reports.Lines.Count(line => line.Contains(what));

    void WatchFrom(Vector3 place)
    {
        The.Player.playerScript.PlaceAt(place, 0);
        Player.Step();
        Player.Aim(Screen.Node.WorldPosition);
    }

    [Fact]
    public void PostersOnlyChangeWhileThePlayerWatchesAndOpenTheirPage()
    {
        WatchFrom(new(3, 0, 6)); // from behind the back wall
        Player.Wait(9);
        Assert.Equal(("Brambleford_1", 2, 0), (Screen.Poster, Reports("MarketTV:Session"), Reports("MarketTV:View")));

        WatchFrom(before);
        Player.App.SetFocus(focus: false);
        Player.Wait(9);
        Assert.Equal(("Brambleford_1", 0), (Screen.Poster, Reports("MarketTV:View")));
        Player.App.SetFocus(focus: true);
        Player.Wait(7.3);
        Assert.Equal(("Kestrelmoor_1", 1), (Screen.Poster, Reports("MarketTV:View")));

        Player.Use();
        Assert.Equal("https://shop.example/?id=km&referrer=" +
            "utm_source%3Dtollaven%26utm_medium%3Dmarket_tv%26utm_campaign%3Dcrosspromo%26utm_content%3DMarketTV", Player.App.LastPage);
        Player.Wait(22);
        Assert.Equal(("Brambleford_1", 2), (Screen.Poster, Reports("MarketTV:View")));
        Assert.Equal(1, Reports("CrossPromo:Kestrelmoor:MarketTV:StoreClick"));
    }

    [Fact]
    public void NothingOpensFromAfarWithFullHandsOrWithoutSettings()
    {
        WatchFrom(before with { X = -2.5f });
        Player.Use();
        WatchFrom(before);
        The.Player.playerScript.gasPomp = new Node("Nozzle");
        Assert.False(Screen.ConditionForFrame);
        The.Player.playerScript.gasPomp = null;
        Assert.True(Screen.ConditionForFrame);
        Assert.Null(Player.App.LastPage);

        Player.UseSettings();
        Player.LosePower();
        WatchFrom(before);
        Player.Wait(7.5);
        Player.Use();
        Assert.Equal(("Kestrelmoor_1", null, 0), (Screen.Poster, Player.App.LastPage, Reports("CrossPromo")));
    }

    [Fact]
    public void StepsAndInstallsWaitInOrderUntilTheServiceIsReady()
    {
        Assert.True(IsChecked); // without a shop there is nothing to check
        Game.Store.Delete(CrossPromoInstallAttribution.CheckedKey);
        List<string> sent = [];
        Services.Reports.Written.Add(report => sent.Add(report.Name));
        var sink = new UnreliableSink(Services.Events) { IsReady = false };
        Services.Events = sink;
        CrossPromoInstallAttribution.CheckOnLaunch(new FixedReferrer(new(Code: 1))); // the shop is busy
        Player.Step();
        Assert.False(IsChecked);

        var shop = new FixedReferrer(new(ReferrerAnswer.ReferrerOk, "utm_source=kestrelmoor"));
        CrossPromoInstallAttribution.CheckOnLaunch(shop);
        for (var i = 0; i < 2; i++)
            The.CrossPromo.OpenStore(CrossPromoGame.Brambleford, "Door");
        Player.Wait(2);
        Assert.False(IsChecked);

        sink.IsReady = true;
        Player.Wait(1.1);
        CrossPromoInstallAttribution.CheckOnLaunch(shop);
        Player.Step();
        string[] steps = ["Session", "View", "StoreClick", "StoreClick"];
        Assert.Equal([.. steps.Select(step => "CrossPromo:Brambleford:Door:" + step), "CrossPromoInstall:Kestrelmoor:Unknown"],
            sent.Where(name => name.Contains(":Door:") || name.Contains("Install:")));
    }
}
