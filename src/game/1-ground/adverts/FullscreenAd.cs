using Tollaven.Engine;

namespace Tollaven;

/// <summary>Loads and shows the adverts of one kind that covers the whole window.</summary>
/// <param name="isWanted">False while the player sees no adverts of this kind.</param>
public sealed class FullscreenAd(AdKind kind, Func<bool> isWanted) : Component
{
    Delay retry = null!;
    bool waitsForConsent;

    public bool IsLoading { get; private set; }
    /// <summary>An advert has been loaded but not shown yet.</summary>
    public bool IsLoaded { get; private set; }
    /// <summary>True from the request to show an advert until it has closed or failed.</summary>
    public bool IsShowing { get; private set; }
    /// <summary>An advert can be shown right now.</summary>
    public bool IsReady =>
        AdMediationManager.HasStarted && isWanted() && !AdMediationManager.ShowsHeld.Any && !Adverts.Fullscreen.Any &&
        Services.Ads.IsReady(kind);

    /// <summary>Raised for each step of an advert, after the properties above have changed.</summary>
    public Signal<AdNews> Progressed { get; } = new();

    protected override void Created()
    {
        retry = new(Node);
        Adverts.Fullscreen.While(() => IsShowing);
        AdMediationManager.News.Add(Hear);
    }

    protected override void Update()
    {
        if (waitsForConsent && !AdMediationManager.LoadsHeld.Any)
            Load();
    }

    /// <summary>Loads an advert now, or as soon as consent allows it.</summary>
    public void Load()
    {
        waitsForConsent = false;
        if (!AdMediationManager.HasStarted || !isWanted())
            return;
        if (AdMediationManager.LoadsHeld.Any)
        {
            waitsForConsent = true;
            return;
        }
        retry.Cancel();
        IsLoading = true;
        Services.Ads.Load(kind);
    }

    /// <summary>Tries again after a failed load. The delay doubles with each failure in a row.</summary>
    public void LoadLater() => The.AdMediation.Retry(retry, Load);

    public void Show(string placement = "")
    {
        IsShowing = true;
        Services.Ads.Show(kind, placement);
    }

    void Hear(AdNews news)
    {
        if (news.Kind != kind)
            return;
        switch (news.Step)
        {
            case AdStep.Loaded:
                (IsLoading, IsLoaded) = (false, true);
                break;
            case AdStep.LoadFailed:
                IsLoading = false;
                break;
            case AdStep.Displayed:
                IsLoaded = false;
                break;
            case AdStep.Hidden:
                IsShowing = false;
                break;
            case AdStep.DisplayFailed:
                IsLoaded = IsShowing = false;
                break;
        }
        Progressed.Raise(news);
        if (news.Step is AdStep.Hidden or AdStep.DisplayFailed)
            Load();
    }
}
