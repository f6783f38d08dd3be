using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class PurchaseTests : StoreTest
{
    static readonly Bundle start = new(40, 20, 0);

    [Theory]
    [InlineData("mega_pack_1", 2040, 20, 20000)]
    [InlineData("energy_10000", 40, 10020, 0)]
    [InlineData("vip_weekly", 1040, 120, 10000)]
    public void PowerCutsNeitherLoseNorDuplicateAPurchase(string productId, int cash, int energy, int chips)
    {
        Purchases.Buy(productId);
        Player.LosePower();
        Assert.Equal(start, Balances); // the player had not confirmed

        List<string> saves = [];
        void Keep() => saves.Add(File.ReadAllText(Path.Combine(Player.Data, "store.json")));
        Purchases.Buy(productId);
        Player.Wait(2);
        AtomicSaveFile.Written.Add(Keep);
        Click("TAKE IT");
        AtomicSaveFile.Written.Remove(Keep);
        Assert.Equal(5, saves.Count); // one save each: paid, granted, written to the journal, reported, confirmed

        foreach (var (index, save) in saves.Index())
        {
            Player.Kill();
            File.WriteAllText(Path.Combine(Player.Data, "store.json"), save);
            Player.ComeBack();
            Player.WaitForStation().Wait(0.1);
            Assert.Equal(new(cash, energy, chips), Balances);
            Assert.Empty(Services.Store.Unconfirmed);
            Assert.Equal(index < 3 ? ["Business", "purchase"] : [],
                Services.Reports.Last.Select(report => report.Name).Where(name => name is "Business" or "purchase"));
            Assert.Equal(productId != "energy_10000", ForcedAds.AdsRemoved);
        }
    }

    [Fact]
    public void ACancelledPurchaseCanBeRepeatedAndOnlyOneRunsAtATime()
    {
        ForcedAds.SetForcedAds(true);
        Tap("1");
        Click("Buy cash_450");
        Purchases.Buy("cash_2500");
        Assert.Equal("money_shop store", Window);
        Tap("Escape");
        Assert.Equal(start, Balances);

        Click("Buy cash_450", "TAKE IT", "Buy cash_450", "TAKE IT", "CHIPS", "Buy chips_1000", "TAKE IT", "Remove Ads", "TAKE IT");
        Assert.Equal(new(940, 20, 1000), Balances);
        Assert.Contains("Ads Removed", Player.Texts());
        Assert.Contains("OWNED", Player.Texts());
        AssertReadsWell();
    }

    [Fact]
    public void TheKeyThatOpensTheStoresDialogDoesNotConfirmIt()
    {
        Player.Wait(0.5);
        Tap("O", "E");
        Assert.Equal(("limited_offer store", start), (Window, Balances));
        AssertReadsWell();
        Tap("E");
        Assert.Equal(("limited_offer", new Bundle(2040, 20, 20000)), (Window, Balances));

        Tap("Escape", "1", "Right", "E");
        Assert.Equal("money_shop store", Window);
        Tap("E");
        Assert.Equal("money_shop", Window);
    }

    [Fact]
    public void GrantsAreRememberedAndInvalidOnesRefused()
    {
        static bool Owns(string id) => StationProductCatalog.IsOwned(StationProductCatalog.Find(id));
        (string Id, string Transaction, int Quantity)[] refused =
            [("cash_450", "a", 0), ("cash_450", "a", 10001), ("cash_450", " ", 1), ("Cash_450", "a", 1), ("mega_pack_1", "a", 2)];
        Assert.All(refused, each => Assert.False(StationProductCatalog.Grant(each.Id, each.Transaction, each.Quantity)));
        Assert.Equal(start, Balances);

        Assert.True(StationProductCatalog.Grant("cash_450", "a", 3));
        StationProductCatalog.Grant("cashier_worker_1", "b", 1);
        Assert.Equal((true, false, false), (Owns("combo_pack_1"), Owns("double_worker_1"), Owns("no_ads")));
        Assert.True(StationProductCatalog.Grant("combo_pack_2", "c", 1) && StationProductCatalog.Grant("combo_pack_2", "d", 1));
        Assert.True(Owns("double_worker_1") && Owns("no_ads"));
        Assert.Equal(new(40 + 1350 + 500, 20, 5000), Balances);
    }

    [Fact]
    public void AnInvalidLineInTheSettingsIsReportedAndItsDefaultUsed()
    {
        var usual = Services.SettingsFile;
        Player.UseSettings("# ours", " store = off", "rewarded_ads = maybe", "terms = file:///bin/sh", "colour");
        Player.LosePower().Wait(0.5);
        Player.UseSettings();
        Assert.Equal(new() { Store = false }, Services.Settings);
        Assert.Equal(["3", "4", "5"], Player.App.Log.Errors.Select(error => error.Split("line ")[1][..1]));
        Assert.Equal(new(), ShippingSettings.Parse(File.ReadAllLines(usual), Assert.Fail));
        Player.LosePower().EarlierErrors.Clear(); // with the usual file again
    }

    [Theory]
    [InlineData("rewarded_ads")]
    [InlineData("spots")] // what files from older versions say
    public void SettingsSwitchOffRewardedAds(string name) =>
        Assert.Equal(new() { RewardedAds = false }, ShippingSettings.Parse([$"{name} = off"], Assert.Fail));
}
