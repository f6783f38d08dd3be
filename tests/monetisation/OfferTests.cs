/*
 * Checks which offer follows a full-screen advert. Instead of showing adverts, the tests raise
 * InterstitialDismissed themselves, wait 0.7 seconds for the offer to open and close it with
 * Escape before the next one.
 */
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class OfferTests : StoreTest
{
    [Fact]
    public void EveryThirdSuggestionIsThePassAndAllWaitForAQuietMoment()
    {
        using (The.Player.playerScript.Occupy(SimulationPlayer.States.InServicePoint))
        {
            InterstitialAds.InterstitialDismissed.Raise();
            Player.Wait(1);
            Assert.Equal("", Window);
        }
        // The first offer comes from the signal raised while the player was busy, so it was kept
        // and not lost. Each pass raises the signal for the next.
        foreach (var expected in (string[])["limited_offer", "limited_offer", "vip_offer", "limited_offer"])
        {
            Player.Wait(0.7);
            Assert.Equal(expected, Window);
            Tap("Escape");
            InterstitialAds.InterstitialDismissed.Raise();
        }
    }

    [Fact]
    public void NothingThatThePlayerOwnsIsSuggested()
    {
        string Suggested()
        {
            InterstitialAds.InterstitialDismissed.Raise();
            Player.Wait(0.7);
            return Window;
        }
        Buy("combo_pack_2");
        Buy("elite_pack_1"); // the cashier and the whole team are left
        // Eight suggestions cover the cycle of three more than twice, so an offer with nothing
        // left to buy would turn up.
        for (var i = 0; i < 8; i++)
        {
            Assert.True(Suggested() == "vip_offer" || Player.Texts().Contains("BUY"));
            Tap("Escape");
        }
        // Now no pack is left to suggest, so the pass takes each turn and not just the third.
        Buy("mega_pack_1");
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal("vip_offer", Suggested());
            Tap("Escape");
        }
    }

    [Fact]
    public void EveryOfferCanBeRead()
    {
        Player.Wait(0.5);
        Tap("O");
        Assert.Equal("limited_offer", Window);
        foreach (var key in (string[])["1", "2", "3", "4"])
        {
            Tap(key);
            AssertReadsWell();
        }
    }
}
