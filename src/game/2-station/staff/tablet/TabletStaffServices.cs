using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tablet's staff page: the station's team on one tab, the workers of the businesses on the other.</summary>
public sealed class TabletStaffServices : TabletPage
{
    const string Permanent = "Good people who never clock off", ForAShift = "Hire them where they rest, a shift at a time";
    const float TabWidth = 353, TabHeight = 70, TabGap = 10, CardTop = 100, Gap = 20;

    readonly TabletTab teamTab, servicesTab;
    readonly Element team, page;
    readonly Badge badge;
    readonly List<ServiceWorkerCard> cards = [];
    bool? sells;

    public TabletStaffServices() : base("Staff", "Staff", Permanent, PageWidth - 2 * TabWidth - 3 * TabGap)
    {
        var left = Width - 2 * TabWidth - TabGap;
        teamTab = Add(new TabletTab("Station Team", new IconView("HireWorker"), 48, 27, () => Select(false)))
            .Put(left, 4, TabWidth, TabHeight);
        servicesTab = Add(new TabletTab("Services", new IconView("Expand"), 48, 27, () => Select(true)))
            .Put(Width - TabWidth, 4, TabWidth, TabHeight);
        badge = servicesTab.Add(new Badge { Size = new(40), Active = false });

        team = Add(new Element("Station team").Put(0, CardTop, Width, Height - CardTop));
        page = Add(new Element("Tablet staff services").Put(0, CardTop, Width, Height - CardTop));
        SetHarbour(false);
        Purchases.Follow(RefreshLiveData);
    }

    public override bool ReturnsToMarket => true;

    /// <summary>In harbour mode, the page only shows the workers at the harbour.</summary>
    public override void SetHarbour(bool on)
    {
        teamTab.Active = !on;
        servicesTab.InHarbourShop = on;
        servicesTab.Text = on ? "Marina Team" : "Services";
        page.DestroyChildren();
        cards.RemoveAll(card => card.IsDestroyed);
        var workers = Array.FindAll(StationExpansionCatalog.workers,
            worker => !on || StationExpansionCatalog.WorkplaceOf(worker)!.atMarina);
        var pitch = AddCards(workers, page);
        if (on)
            page.Add(new MoreStaffCard(new(workers.Length * pitch, 0, pitch - Gap, page.Height)));
        Show(services: on);
    }

    /// <summary>Adds a card for each worker, side by side. Returns the distance from one card to the next.</summary>
    float AddCards(WorkerData[] workers, Element row)
    {
        var pitch = (Width + Gap) / Math.Max(workers.Length, 3);
        foreach (var (i, worker) in workers.Index())
            cards.Add(row.Add(new ServiceWorkerCard(worker).Put(i * pitch, 0, pitch - Gap, row.Height)));
        return pitch;
    }

    void ShowTeam()
    {
        sells = Services.HasStore;
        Subtitle = Services.HasStore ? Permanent : ForAShift;
        team.DestroyChildren();
        cards.RemoveAll(card => card.IsDestroyed);
        if (Services.HasStore)
            team.Add(new StationWorkerShop());
        else
            AddCards(StaffArea.Team, team);
    }

    public void Select(bool services)
    {
        Show(services);
        RefreshLiveData();
    }

    void Show(bool services)
    {
        teamTab.Selected = team.Active = !services;
        servicesTab.Selected = page.Active = services;
    }

    protected override void RefreshLiveData()
    {
        if (sells != Services.HasStore)
            ShowTeam();
        if (!IsActive)
            return;
        cards.ForEach(static card => card.Tick());
        var ready = cards.Count(static card => card.status == ServiceWorkerCard.Status.Buy);
        (badge.Active, badge.Text) = (ready > 0 && !page.Active, $"{ready}");
    }
}
