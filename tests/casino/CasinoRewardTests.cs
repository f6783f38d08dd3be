using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class CasinoRewardTests : StationTest
{
    [Fact]
    public void AWinIsPaidOnceAndInvalidAmountsAreNot()
    {
        var before = The.Cash.currencyAmount;
        foreach (var chips in (float[])[800, 0, -5, float.NaN, float.PositiveInfinity])
            CasinoCashPayout.Credit(chips);
        Assert.True(CasinoCashPayout.FlushPending());
        Assert.Equal(before + 80, The.Cash.currencyAmount);

        Game.Store.Set(CasinoCashPayout.PendingCashKey, 12.5f);
        CasinoCashPayout.FlushPending();
        CasinoCashPayout.FlushPending();
        Assert.Equal(before + 92.5f, The.Cash.currencyAmount);
    }

    [Fact]
    public void LargeAmountsOfChipsStayExact()
    {
        The.Chips.IncreaseCurrencyAndSave(20_000_103);
        The.Chips.IncreaseCurrencyAndSave(-1);
        SlotRoundJournal.Commit(The.Chips.currencyAmount, bet: 101, reward: 1_400_001, []);
        Player.LosePower();
        CasinoCashPayout.FlushPending();
        Assert.Equal((20_000_001, 40 + 140_000.1), (The.Chips.currencyAmount, The.Cash.currencyAmount));
    }

    [Fact]
    public void TheSizeOfAWinDecidesItsNameAndSound()
    {
        (float Win, float Bet, Sound Cue)[] cases =
        [
            (499, 100, Sounds.smallWin), (500, 100, Sounds.niceWin), (800, 100, Sounds.bigWin),
            (1999, 100, Sounds.superWin), (2000, 100, Sounds.megaWin), (9, 0, Sounds.smallWin),
        ];
        foreach (var (win, bet, cue) in cases)
        {
            Assert.Equal(cue, CasinoAudio.CueForLabel(SlotWinTierLabels.GetLabel(win, bet)));
            CasinoAudio.Play(Station, cue);
            Assert.Equal(cue != Sounds.smallWin, CasinoAudio.AnnouncementBusy);
            Player.Wait(CasinoAudio.Clip(cue)!.Length + 0.1);
        }
    }

    [Fact]
    public void ANewSoundStopsThePreviousOneOfTheSameNode()
    {
        CasinoAudio.Play(Station, Sounds.bigWin);
        CasinoAudio.Play(Station, Sounds.cardDealt);
        Assert.False(Sounding(Sounds.bigWin));
        Assert.True(Sounding(Sounds.cardDealt));
        CasinoAudio.Stop(Station);
        Assert.False(Sounding(Sounds.cardDealt));

        bool Sounding(Sound cue) => Player.App.Audio.Playing.Any(speaker => speaker.Recording == CasinoAudio.Clip(cue));
    }

    [Fact]
    public void EveryCoinOfACelebrationLandsInTheWalletOnce()
    {
        var coins = SlotCelebrationVFX.Make(Station, "Notes");
        var wallet = The.Hud.cash;
        List<(int, int)> landed = [];
        coins.Celebrate(4);
        Player.Wait(0.5);
        coins.Collect(wallet, (arrived, total) => landed.Add((arrived, total)), gatherAtOrigin: true);
        Assert.True(Player.Until(() => !coins.IsCollecting, 3));
        Assert.Equal(Enumerable.Range(1, 64).Select(arrived => (arrived, 64)), landed);
    }
}
