using static Tollaven.VeltrixTracking;

namespace Tollaven;

/// <summary>Turns deeds about windows, wallets, days, staff and tasks into reports.</summary>
public static class GameReports
{
    public static void Listen()
    {
        PlayerView.Changed.Add(GameplayTracking.ReportView);
        Deeds.Hear<ScreenOpened>(screen => JourneyAnalytics.Send("screen_opened:" + screen.Screen, value: null));
        Deeds.Hear<NoticeShown>(notice => JourneyAnalytics.Notice(notice.Kind, notice.Text));
        Deeds.Hear<SettingsOpened>(_ => Event("settings_opened"));
        Deeds.Hear<SettingsClosed>(_ => Event("settings_closed"));
        Deeds.Hear<SettingSwitched>(setting => SettingChanged(setting.Setting, setting.On));
        Deeds.Hear<PopupOpened>(popup => PopupShown(popup.Popup, popup.Trigger));
        Deeds.Hear<PopupOfferTaken>(popup => PopupAccepted(popup.Popup));
        Deeds.Hear<PopupDismissed>(popup => PopupClosed(popup.Popup));
        Deeds.Hear<ButtonClicked>(button => Button("clicked", button.Button, button.Trigger));
        Deeds.Hear<HintGiven>(hint => HintOffered(hint.Hint));
        Deeds.Hear<HintTaken>(hint => HintAnswered(hint.Hint, accepted: true));
        Deeds.Hear<CutsceneBegan>(scene => CutsceneStarted(scene.Scene));
        Deeds.Hear<CutsceneFinished>(scene => CutsceneEnded(scene.Scene, scene.Skipped));
        Deeds.Hear<TabletOpened>(tablet => JourneyAnalytics.ScreenOpened("Tablet", tablet.View));

        Deeds.Hear<CurrencyFlowed>(flow =>
            JourneyAnalytics.Flow(flow.Currency == Currency.Cash ? "Money" : $"{flow.Currency}", (float)flow.Amount, flow.Source));
        Deeds.Hear<BalanceTooLow>(wallet => JourneyAnalytics.Blocked(wallet.Reason, wallet.What, wallet.Value));

        Deeds.Hear<DayBegan>(day => ReportProgress(ProgressionStatus.Start, $"Day_{day.Day}"));
        Deeds.Hear<DayOver>(day =>
        {
            DayScore(day.Day, day.Profit);
            ReportProgress(ProgressionStatus.Complete, $"Day_{day.Day}");
        });
        Deeds.Hear<LevelBegan>(level => ReportProgress(ProgressionStatus.Start, LevelName(level.Level)));
        Deeds.Hear<LevelOver>(level => ReportProgress(ProgressionStatus.Complete, LevelName(level.Level)));
        Deeds.Hear<LevelReached>(level =>
        {
            PlayerLevelIncrease(level.Level, 1);
            AppEventsLog.LevelAchieved(level.Level);
        });
        Deeds.Hear<StarsEarned>(stars => XpIncreased(stars.Stars, stars.Source));
        Deeds.Hear<StarsLanded>(stars => PlayerXp(stars.Level, stars.Stars, stars.ToNextLevel));
        Deeds.Hear<EndDayOffered>(day => JourneyAnalytics.EndDayShown(day.Day));
        Deeds.Hear<EndDayRefused>(day => JourneyAnalytics.EndDayBlocked(day.Day));
        Deeds.Hear<DayGiftTaken>(gift => GameplayTracking.Event("day_reward_claimed", $"Day_{gift.Day}", gift.Chips));

        Deeds.Hear<TaskDone>(task =>
        {
            GameplayTracking.Event("task_completed", task.Task);
            AchievementEarned(task.Task);
        });
        Deeds.Hear<TaskGiftTaken>(task => GameplayTracking.Event("task_reward_claimed", task.Task, task.Gift));
        Deeds.Hear<WorkerHired>(hired => JourneyAnalytics.WorkerHired(hired.Worker.workerData.name, hired.How));
        Deeds.Hear<WorkerDidJob>(done => JourneyAnalytics.WorkerJob(done.Worker));
        Deeds.Hear<ShopUpgraded>(upgrade =>
        {
            UpgradeGained($"{upgrade.Shop}_{upgrade.Station}", 1, "spent_currency");
            Set("upgrade_" + upgrade.Shop, upgrade.Level);
            if (upgrade.LevelUp)
                Checkpoint($"{upgrade.Shop}_level_{upgrade.Level}");
        });
    }

    static void ReportProgress(ProgressionStatus status, string name) => The.Milestones.SentFunnelEvent(status, name);
    static string LevelName(int level) => $"Level_{level:000}";
}
