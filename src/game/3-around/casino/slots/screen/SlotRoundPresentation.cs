using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Shows a round that is already decided and saved. The machine waits until each step has been shown, or until the screen closes.
/// </summary>
public sealed class SlotRoundPresentation(SlotScreen screen, SlotMachineController controller) : Component
{
    // Seconds between two reels. The last one stops 0.12 seconds before the machine continues.
    const float StopPause = (SlotMachineController.ReelStopSequenceDuration - ReelView.StopDuration - 0.12f) / (SlotGrid.ReelCount - 1);

    // Shares of the frame's picture, from its top left corner.
    static readonly Vector2 overTheMeter = new(0.535f, 0.77f), reelsCentre = new(0.5f);

    bool pendingFeature;
    int previousLockedCount;
    Routine? reward;

    /// <summary>True while a win waits to be claimed or is flying to the wallet.</summary>
    public bool AwaitingClaim => reward is { IsDone: false };

    float Bet => screen.Bet.Bet;

    protected override void Enabled()
    {
        controller.OnSpinResult.Add(HandleSpinResult);
        controller.OnPaylineWinsEvaluated.Add(HandlePaylineWinsEvaluated);
        controller.OnJackpotPoolsUpdated.Add(RefreshJackpots);
        controller.OnHoldAndWinTriggered.Add(HandleHoldAndWinTriggered);
        controller.OnHoldAndWinRespinStep.Add(HandleHoldAndWinRespinStep);
        controller.OnHoldAndWinResolved.Add(HandleHoldAndWinResolved);
        screen.WinMeter.Reset();
        screen.ChipSpend.Clear();
        EndFeature();
        foreach (var reel in screen.Reels)
        {
            reel.StopSpin();
            reel.ClearMarks();
        }
    }

    protected override void Disabled()
    {
        controller.OnSpinResult.Remove(HandleSpinResult);
        controller.OnPaylineWinsEvaluated.Remove(HandlePaylineWinsEvaluated);
        controller.OnJackpotPoolsUpdated.Remove(RefreshJackpots);
        controller.OnHoldAndWinTriggered.Remove(HandleHoldAndWinTriggered);
        controller.OnHoldAndWinRespinStep.Remove(HandleHoldAndWinRespinStep);
        controller.OnHoldAndWinResolved.Remove(HandleHoldAndWinResolved);
    }

    public void StartSpinPresentation(bool automatic)
    {
        SlotHaptics.Spin(automatic);
        if (automatic)
            SoundManager.PlayEffect(Sounds.uiClick); // as if the button had been pressed
        screen.Spin.Pop(0.9f, 0.06, 0.18, Ease.BackOut);
        screen.ChipSpend.Play(Bet);
        screen.WinMeter.Reset();
        foreach (var reel in screen.Reels)
            reel.PlaySpin();
    }

    void RefreshJackpots() => screen.Jackpots.Refresh(controller, Bet);

    void HandleSpinResult(SlotGrid grid)
    {
        pendingFeature = HoldAndWinController.ShouldTrigger(grid, controller.Config);
        controller.Await(Run(StopReelsSequentially(grid)));
    }

    IEnumerator<Wait> StopReelsSequentially(SlotGrid grid)
    {
        foreach (var reel in screen.Reels)
        {
            reel.StopWithResult(grid, () =>
            {
                Sounds.reelLands.Play();
                if (reel == screen.Reels[^1])
                    SlotHaptics.ReelsSettled();
            });
            yield return Wait.Seconds(StopPause);
        }
        yield return Wait.Until(ReelsHaveStopped);
    }

    bool ReelsHaveStopped() => !Array.Exists(screen.Reels, reel => reel.IsAnimating);

    void HandlePaylineWinsEvaluated((List<PaylineWin> Wins, float Total, float Bet) lines)
    {
        var (wins, total, bet) = lines;
        if (total <= 0)
            return;
        foreach (var (reel, row) in wins.SelectMany(win => win.Cells).Distinct())
            screen.Reels[reel].Cells[row].SetWinHighlighted(true);
        screen.WinMeter.CountTo(total, bet);
        var label = SlotWinTierLabels.GetLabel(total, bet);
        // If hold-and-win follows, the banner only appears at its end.
        if (label != null && !pendingFeature)
        {
            PresentReward(screen.Banner.PlaySimpleWin(label, total));
            return;
        }
        SlotHaptics.Win(total, bet);
        if (label == null)
            SoundManager.PlayEffect(Sounds.coin);
        PresentReward(screen.Cash.Collect(screen.Notes, Math.Clamp(6 * wins.Count, 20, 36), overTheMeter));
    }

    void PresentReward(IEnumerator<Wait> steps) => controller.Await(reward = Run(steps));

    void HandleHoldAndWinTriggered(SlotGrid grid)
    {
        SlotHaptics.BonusStarted();
        SoundManager.PlayEffect(Sounds.cash);
        var title = screen.FeatureTitle;
        title.Active = true;
        title.ZoomFrom(0.35f, 1, 0.42, Ease.BackOut)
            .Then(() => title.ZoomFrom(1, 0, 0.2, Ease.QuadOut).Wait(0.48).Then(() => title.Active = false));
        screen.Notes.Burst(reelsCentre, 28);
        foreach (var reel in screen.Reels)
            reel.ClearMarks();
        previousLockedCount = 0;
        ShowFeature(grid, controller.Config.holdAndWinStartingRespins);
    }

    void HandleHoldAndWinRespinStep(SlotPaidRound.Respin respin)
    {
        if (respin.locked.Count - previousLockedCount is > 0 and var landed)
        {
            SlotHaptics.BonusCoinsLanded();
            SoundManager.PlayEffect(Sounds.coin);
            screen.Notes.Burst(SlotCelebrationVFX.Middle, Math.Min(4 * landed, 18));
        }
        ShowFeature(respin.grid, respin.remaining);
    }

    void ShowFeature(SlotGrid grid, int respinsRemaining)
    {
        screen.Respins.Show(respinsRemaining);
        foreach (var reel in screen.Reels)
            reel.ShowBonus(grid);
        var locked = HoldAndWinController.CountMoneySymbols(grid);
        if (locked > previousLockedCount)
            screen.WinMeter.CountTo(HoldAndWinController.LockedCash(grid, controller.Config, Bet), Bet);
        previousLockedCount = locked;
    }

    void HandleHoldAndWinResolved(HoldAndWinResult result) => PresentReward(PresentHoldAndWinResult(result));

    IEnumerator<Wait> PresentHoldAndWinResult(HoldAndWinResult result)
    {
        foreach (var reel in screen.Reels)
            reel.FinishBonus();
        yield return Wait.Until(ReelsHaveStopped);
        EndFeature();
        foreach (var (tier, _) in result.jackpotsWon)
            screen.Jackpots.PulseTier(tier);
        screen.WinMeter.CountTo(result.totalFeatureWin, Bet);
        screen.Notes.Burst(reelsCentre, result.jackpotsWon.Count > 0 ? 36 : 22);
        yield return Wait.For(screen.Banner.PlaySequence(result, Bet));
    }

    void EndFeature()
    {
        screen.Respins.Hide();
        screen.FeatureTitle.Active = false;
    }
}
