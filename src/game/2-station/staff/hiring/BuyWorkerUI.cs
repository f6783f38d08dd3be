using Tollaven.Engine;

namespace Tollaven;

/// <summary>The window that hires a worker: for one shift with energy or, if there is a store, for good with real money.</summary>
public sealed class BuyWorkerUI : StationWindow
{
    const float Gap = 22, CardWidth = 295, FullWidth = 1150;

    readonly ReferenceHireView role;
    readonly Label price, permanentDescription;
    readonly Label cost = new("", StationUITheme.TextOn(Style.Buy));
    readonly Row costRow;
    readonly EnergyUser energy;
    readonly StationButton purchaseButton;
    readonly Element permanent;
    Worker? worker;
    Hold? attention;

    public readonly StationButton energyButton;

    public BuyWorkerUI() : base("worker_hire", "HIRE", new(FullWidth, 690), coverage: 0.88f)
    {
        var row = Content.Add(new Row { Gap = Gap, Height = 548 });
        role = row.Add(new ReferenceHireView { Width = 440 });

        energyButton = new("HIRE", Style.Buy, HireForAShift) { Name = "EnergyButton", Key = "hire for a shift" };
        costRow = energyButton.AddAfterText(new Row { Width = 62, Content = { new IconView("Energy") { Width = 34 }, cost } });
        energy = energyButton.Add(new EnergyUser(0));
        VipRewardBadge.Attach(energyButton, StationVip.ShiftKey);
        var time = Amount();
        time.ShowTime((int)WorkerData.ShiftSeconds);
        row.Add(Card("ONE SHIFT", "Clock", "#EDCE9A", "#FAE2B4", time, Remark("Then back to bed"), energyButton));

        purchaseButton = new("BUY", Style.Buy, () => Purchases.Buy(worker!.workerData.identifier))
        { Name = "PurchaseButton", Key = "hire for good" };
        price = Amount();
        permanentDescription = Remark("");
        permanent = row.Add(Card("FOREVER", "Crown", "#FFDC63", "#F3A517", price, permanentDescription, purchaseButton));
        permanent.Part("Well").Add(new StationShopSparkle(1));
        Add(new EachFrame(Refresh));
    }

    static Label Amount() => new("", StationUITheme.Text(TextRole.Title, size: 44) with { Lines = 1 }) { Height = 52 };

    static Label Remark(string text) =>
        new(text, StationUITheme.Text(TextRole.Caption) with { Colour = StationUITheme.FadedInk, Wrap = true, Lines = 2 }) { Grow = 1 };

    static Column Card(string title, string icon, Colour top, Colour foot, Label amount, Label remark, StationButton button)
    {
        var card = new Column(title) { Width = CardWidth, Padding = new(20, 20, 20, 18), Gap = 6 }.On(Style.Card, 30);
        card.Add(new Label(title, StationUITheme.Text(TextRole.Tab) with { Lines = 1 }) { Height = 56 });
        card.Add(new Sunburst(top, foot, 24) { Height = 212 }).Add(new IconView(icon) { Margin = 34 });
        card.Add(amount);
        card.Add(remark);
        card.Add(button).Height = 92;
        return card;
    }

    public bool OnboardingIsOpenFor(Worker whom) => IsOpen && worker == whom;

    int EnergyCost => worker!.EnergyCost;
    /// <summary>True if the VIP pass pays for this shift. It pays for one a day.</summary>
    bool IsOnThePass => EnergyCost > 0 && StationVip.FreeShiftsLeft >= 1;

    public void Open(Worker candidate)
    {
        worker = candidate;
        attention = The.Player.playerScript.Hold();
        Title!.Text = $"HIRE {worker.workerData.workerDescription.ToUpperInvariant()}";
        role.Show(worker.workerData);
        permanentDescription.Text = worker is StockerWorker ? "Permanent stocker" : "Permanent worker";
        permanent.Active = Services.HasStore;
        Widen(FullWidth - (permanent.Active ? 0 : CardWidth + Gap));
        Title!.Width = permanent.Active ? 690 : 600;
        Purchases.Changed.Add(ShowPrice);
        Open();
        ShowPrice();
        ShowCost();
    }

    void ShowPrice()
    {
        var product = worker!.workerData.identifier;
        price.Text = Services.Store.Price(product) is [_, ..] text ? text : "UNAVAILABLE";
        purchaseButton.Disabled = !Purchases.CanBuy(product);
    }

    void ShowCost()
    {
        energy.energyToUse = IsOnThePass ? 0 : EnergyCost;
        (costRow.Active, cost.Text) = (energy.energyToUse > 0, $"{energy.energyToUse}");
        energyButton.Text = costRow.Active ? "HIRE" : "FREE";
    }

    void Refresh()
    {
        if (worker!.IsOnDuty)
        {
            Sounds.hired.Play();
            Close();
        }
        else if (costRow.Active != (EnergyCost > 0 && !IsOnThePass))
            ShowCost();
    }

    /// <summary>Takes the energy and begins the shift in one write.</summary>
    void HireForAShift()
    {
        if (worker!.IsOnDuty)
            return;
        ShowCost();
        var how = IsOnThePass ? "vip" : energy.energyToUse > 0 ? "energy" : "free";
        using var _ = StationPreferenceBatch.Begin();
        if (!energy.TryUseEnergy())
            return;
        if (IsOnThePass)
            StationVip.UseFreeShift();
        worker.BeginShift(how);
        Deeds.Tell(new PopupOfferTaken("worker_hire"));
        StationPreferenceBatch.Save();
    }

    public override void Close()
    {
        if (!IsOpen)
            return;
        Purchases.Changed.Remove(ShowPrice);
        worker!.roomRest.IsCalled = false;
        attention?.Dispose();
        base.Close();
    }
}
