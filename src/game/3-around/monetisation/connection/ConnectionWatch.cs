using System.Globalization;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Makes sure that players who see forced adverts are online. It requests a web page regularly, and covers the station while no page
/// answers.
/// </summary>
public sealed class ConnectionWatch : Singleton<ConnectionWatch>
{
    const double OnlineInterval = 60, NoNetworkGrace = 2, PurchaseWait = 30;

    /// <summary>Seconds until the next try, after one, two and more rounds without an answer.</summary>
    static readonly double[] backoff = [2, 3, 5, 8, 10];

    bool offline, answered, askNow;
    int lastGood, failures;
    double offlineSince;
    NoInternetWindow? window;

    public static bool Offline => Active is { offline: true };

    /// <summary>For developers: simulates a machine without a network.</summary>
    public bool Unplugged { get; set; }

    static IConnectivity Web => Services.Connectivity;
    double Now => App.Real.Now;
    Wait HalfSecond => Wait.Seconds(0.5, App.Real);
    Wait OneSecond => Wait.Seconds(1, App.Real);

    /// <summary>Why the player may play offline. Null if they have to be online.</summary>
    string? PlaysOffline =>
        Adverts.NoAdsBought ? "No Ads"
        : StationVip.IsActive ? "VIP Pass"
        : Web.Pages == 0 && !Unplugged || !ForcedAds.SeesForcedAds || AdsRefused ? "A game without ads"
        : null;

    static bool AdsRefused => The.Privacy.State.ConsentSdkResolved && !PrivacyFlow.CanRequestAds;

    protected override void Started() => Run(Watch());
    protected override void Enabled() => App.PauseChanged.Add(OnPauseChanged);
    protected override void Disabled() => App.PauseChanged.Remove(OnPauseChanged);

    void OnPauseChanged(bool paused) => askNow |= !paused;

    IEnumerator<Wait> Watch()
    {
        // The window must not cover a question that the player has to answer first.
        yield return Wait.Until(() => PrivacyFlow.StartupSettled);
        var (nextAsk, network) = (0.0, (Number: 0, IsThere: true));
        double? noNetworkSince = null;
        while (true)
        {
            if (PlaysOffline is { } reason)
            {
                GoOnline(reason);
                yield return OneSecond;
                continue;
            }
            var found = (Number: Web.Network, IsThere: !Unplugged && Web.HasNetwork);
            if (found != network || askNow)
            {
                network = found;
                askNow = false;
                failures = 0;
                nextAsk = Now;
            }
            noNetworkSince = network.IsThere ? null : noNetworkSince ?? Now;
            if (Now - noNetworkSince >= NoNetworkGrace)
                GoOffline("no network");
            else if (network.IsThere && Now >= nextAsk)
            {
                yield return Wait.For(Ask());
                failures = answered ? 0 : failures + 1;
                nextAsk = Now + (answered ? OnlineInterval : backoff[Math.Min(failures, backoff.Length) - 1]);
                if (answered)
                    GoOnline();
                else if (failures > 1 && PlaysOffline == null)
                    GoOffline($"no answer from {Web.Pages} pages");
            }
            yield return offline || !network.IsThere ? HalfSecond : OneSecond;
        }
    }

    /// <summary>Asks the page that answered last. If it doesn't answer, asks all the others at once.</summary>
    IEnumerator<Wait> Ask()
    {
        answered = false;
        yield return Wait.For(Send(lastGood, 1));
        if (!answered)
            yield return Wait.For(Send(lastGood + 1, Web.Pages - 1));
    }

    IEnumerator<Wait> Send(int first, int count)
    {
        using var abort = new CancellationTokenSource();
        using var atTheEnd = new Hold(abort.Cancel);
        var requests = Enumerable.Range(first, count).Select(i => Web.Answers(i % Web.Pages, abort.Token)).ToArray();
        // A player who has just paid to play offline doesn't have to wait for a page that doesn't answer.
        yield return Wait.Until(() => Array.Exists(requests, HasAnswer) || Array.TrueForAll(requests, request => request.IsCompleted) ||
            PlaysOffline != null);
        if (Array.FindIndex(requests, HasAnswer) is >= 0 and var index)
            (answered, lastGood) = (true, (first + index) % Web.Pages);
    }

    static bool HasAnswer(Task<bool> request) => request is { IsCompletedSuccessfully: true, Result: true };

    void GoOffline(string reason)
    {
        if (offline)
            return;
        (offline, offlineSince) = (true, Now);
        App.Log.Info($"[Connection] offline ({reason}), showing the no internet window");
        window ??= Scene.Add(new NoInternetWindow());
        window.Show();
    }

    void GoOnline(string? playsOffline = null)
    {
        if (!offline)
            return;
        offline = false;
        var seconds = Now - offlineSince;
        var how = playsOffline == null ? "online again" : playsOffline + " plays offline";
        App.Log.Info(string.Create(CultureInfo.InvariantCulture, $"[Connection] {how} after {seconds:0.0} s, closing the window"));
        var wantsPurchase = window!.TakePurchaseRequest();
        window.Hide();
        JourneyAnalytics.Offline(seconds);
        if (wantsPurchase && playsOffline == null)
            Run(BuyNoAdsOnceTheStoreAnswers());
    }

    IEnumerator<Wait> BuyNoAdsOnceTheStoreAnswers()
    {
        for (var deadline = Now + PurchaseWait; Now < deadline && !offline && PlaysOffline == null;)
        {
            if (Purchases.CanBuy(StationProductCatalog.RemoveAdsProductId))
            {
                App.Log.Info("[Connection] back online, opening the No Ads purchase the player asked for");
                JourneyAnalytics.NoInternetNoAdsResumed();
                Purchases.Buy(StationProductCatalog.RemoveAdsProductId);
                yield break;
            }
            yield return HalfSecond;
        }
    }
}
