using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// How far a player gets with a poster. Each step includes the ones before it, because nobody opens a page without having seen the poster.
/// </summary>
public enum CrossPromoStep { Session, View, StoreClick }

/// <summary>Opens the pages of our other games, and reports how players move between our games.</summary>
public sealed partial class CrossPromo(IReadOnlyDictionary<CrossPromoGame, string> pages) : Singleton<CrossPromo>
{
    /// <summary>The steps that were reached in this run, for one game in one placement.</summary>
    sealed class Funnel(string prefix)
    {
        const int MostPending = 100;

        readonly Queue<CrossPromoStep> pending = [];
        CrossPromoStep next;

        public void Record(CrossPromoStep step)
        {
            for (; next <= step && next < CrossPromoStep.StoreClick; next++)
                Keep(next);
            if (step == CrossPromoStep.StoreClick)
                Keep(step);
        }

        public void Send()
        {
            while (pending.TryDequeue(out var step))
                JourneyAnalytics.Send(prefix + step, value: null);
        }

        void Keep(CrossPromoStep step)
        {
            if (pending.Count < MostPending)
                pending.Enqueue(step);
        }
    }

    readonly OrderedDictionary<string, Funnel> funnels = [];
    readonly Queue<(string Id, Action Sent)> installs = [];

    /// <summary>The web page of each game. A game without a page isn't promoted.</summary>
    public IReadOnlyDictionary<CrossPromoGame, string> Pages { get; set; } = pages;

    protected override void Started() => Node.Every(1, Flush);

    protected override void Enabled()
    {
        App.PauseChanged.Add(PauseChanged);
        App.Quitting.Add(Flush);
    }

    protected override void Disabled()
    {
        App.PauseChanged.Remove(PauseChanged);
        App.Quitting.Remove(Flush);
    }

    public bool CanPromote(CrossPromoGame target) => StoreUrl(target, "Check") != null;

    string? StoreUrl(CrossPromoGame target, string placement) =>
        target == SelfInfo.Game ? null : Link(Pages.GetValueOrDefault(target), placement);

    public void RecordSession(CrossPromoGame target, string placement) => Record(target, placement, CrossPromoStep.Session);
    public void RecordView(CrossPromoGame target, string placement) => Record(target, placement, CrossPromoStep.View);

    public bool OpenStore(CrossPromoGame target, string placement)
    {
        if (StoreUrl(target, placement) is not { } link)
            return false;
        Record(target, placement, CrossPromoStep.StoreClick);
        WebPage.Open(link);
        return true;
    }

    /// <summary>Reports that the player came from another of our games.</summary>
    /// <param name="sent">Called when the report has been sent.</param>
    public void ReportInstall(GameInfo source, string placement, Action sent)
    {
        installs.Enqueue(($"CrossPromoInstall:{source.Name}:{(EventPart(placement) is { Length: > 0 } known ? known : "Unknown")}", sent));
        Flush();
    }

    void Record(CrossPromoGame target, string placement, CrossPromoStep step)
    {
        if (StoreUrl(target, placement) == null)
            return;
        var prefix = $"CrossPromo:{Info(target).Name}:{EventPart(placement)}:";
        funnels.TryAdd(prefix, new(prefix));
        funnels[prefix].Record(step);
        Flush();
    }

    void PauseChanged(bool paused)
    {
        if (paused)
            Flush();
    }

    void Flush()
    {
        if (!JourneyAnalytics.IsReady)
            return;
        foreach (var (_, funnel) in funnels)
            funnel.Send();
        while (installs.TryDequeue(out var install))
        {
            JourneyAnalytics.Send(install.Id, value: null);
            install.Sent();
        }
    }
}
