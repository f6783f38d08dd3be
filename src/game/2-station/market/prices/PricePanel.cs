using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The window in which the player sets a price. It shows the profit and what the change costs in energy.</summary>
public sealed class PricePanel : StationWindow
{
    const double StepSeconds = 0.1;

    static readonly Colour Green = "#1A7022";
    static readonly Finish
        picturePlace = new(32, new(0, "#DEC294", "#FFFCEE"), new(2.5f, "#EFD6AC", "#FBE8C3")),
        figures = new(32, new(0, "#DEB474") { Down = 3 }, new(0, "#FFFFFF", "#ECC88E"), new(2, "#FFFDF4", "#FFF4DC")),
        gain = new(25, new(0, "#96CE70") { Down = 3 }, new(0, "#FFFFFF", "#A8DB84"), new(2.5f, "#F2FBE2", "#D9F3B4"));

    readonly PictureView productImage;
    readonly Label productName, productCost, profit, price, energyText;
    readonly StationSlider slider;
    readonly (Row Tag, Label Cost)[] levels;
    readonly EnergyUser energy;
    OrderItemData? data;
    float draftSalePrice;

    public PricePanel() : base("price_setting", "SET PRICE", new(896, 922))
    {
        Title!.Size = new(680, 158);
        Title.Icon = "PriceTag";
        Title.SubTitle = "Set a competitive price to grow your business.";

        Frame.Add(new Panel(picturePlace)).Put(58, 156, 260, 330);
        productImage = Frame.Add(new PictureView { Sizing = Sizing.Visible }).Put(88, 180, 200, 216);
        productName = Frame.Add(new CapitalsLabel("", StationUITheme.Text(TextRole.Action, size: 36) with { Lines = 2 }))
            .Put(70, 402, 236, 78);

        Frame.Add(new Panel(figures)).Put(356, 156, 478, 330);
        Frame.Add(new Panel(gain)).Put(365, 333, 460, 134);
        productCost = Figure("Cost per unit", 181, 54, 34, StationUITheme.DeepInk, StationUITheme.FadedInk);
        price = Figure("Current price", 249, 60, 46, StationUITheme.DeepInk, StationUITheme.Ink);
        profit = Figure("Profit per unit", 333, 134, 50, Green, Green);

        OnboardingCheaperButton = Step("Minus", "cheaper", 58, -0.01f);
        Step("Plus", "dearer", 736, 0.01f);
        slider = Frame.Add(new StationSlider(share => Show(Geometry.Lerp(data!.unitPurchasePrice, data.maxUnitSalePrice, share))))
            .Put(180, 541, 538, 70);

        slider.Add(new Shape(DrawLevels)).Order = 2;
        levels = [.. ProductSettings.EnergyLevels.Select(AddLevelTag)];

        Frame.Add(new Panel(picturePlace)).Put(58, 706, 286, 134);
        Frame.Add(new IconView("Energy")).Put(78, 732, 76, 82);
        Frame.Add(new Label("Energy Cost", StationUITheme.Text(TextRole.Action, size: 25) with { Colour = StationUITheme.DeepInk }))
            .Put(164, 724, 172, 40);
        energyText = Frame.Add(new Label("", StationUITheme.Text(TextRole.Action, size: 50))).Put(164, 764, 172, 62);
        OnboardingConfirmButton = Frame
            .Add(new StationButton("SET PRICE", Style.Buy, OnOKButtonClicked) { TextSize = 64, Key = "set price" })
            .Put(364, 692, 480, 168);
        energy = OnboardingConfirmButton.Add(new EnergyUser(0));
        Closed.Add(Vibrations.Soft);
    }

    public float OnboardingDraftPrice => draftSalePrice;
    public Slider OnboardingPriceSlider => slider;
    public Button OnboardingCheaperButton { get; }
    public Button OnboardingConfirmButton { get; }

    public bool IsOpenFor(OrderItemData item) => IsOpen && data == item;

    Label Figure(string name, float y, float height, float size, Colour nameColour, Colour colour)
    {
        Frame.Add(new Label(name, StationUITheme.Text(TextRole.Action, size: 30) with { Colour = nameColour, Across = Align.Start }))
            .Put(380, y, 236, height);
        return Frame.Add(new Label("", StationUITheme.Text(TextRole.Action, size: size) with { Colour = colour, Across = Align.End }))
            .Put(620, y, 186, height);
    }

    Button Step(string icon, string key, float x, float by)
    {
        var button = Frame.Add(new StationButton("", Style.Tab) { Name = icon, Icon = icon, Key = key, IconSize = 44 })
            .Put(x, 526, 104, 106);
        button.Picture.Tint = StationUITheme.Ink;
        button.Add(new Stepper(this, button, key, by));
        return button;
    }

    /// <summary>Marks the prices on the slider from which a change costs more energy.</summary>
    static void DrawLevels(Pen pen, Vector2 size)
    {
        foreach (var share in ProductSettings.EnergyLevels)
            pen.Box(new(size.Y / 2 + share * (size.X - size.Y) - 2, size.Y / 2 - 9, 4, 18), 2, "#FFFFFFB3");
    }

    /// <summary>Adds the energy cost below a mark.</summary>
    (Row, Label) AddLevelTag(float share)
    {
        var cost = new Label("", StationUITheme.Text(TextRole.Action, size: 32)) { Verbatim = true };
        var tag = new Row("Energy level") { Gap = 2, Along = 0.5f, Content = { new IconView("Energy") { Width = 34 }, cost } };
        return (Frame.Add(tag).Put(180 + 35 + share * (538 - 70) - 45, 618, 90, 44), cost);
    }

    public void Open(OrderItemData item)
    {
        data = item;
        productImage.Picture = App.Assets.Picture(item.picture);
        productName.Text = item.isFuel ? "Fuel" : item.itemName;
        productCost.Text = StationCurrencyFormatter.Full(item.unitPurchasePrice);
        for (var i = 0; i < levels.Length; i++)
        {
            var cost = ProductSettings.EnergyCostOfLevel(item, i + 1);
            levels[i].Tag.Opacity = cost > 0 ? 1 : 0.6f;
            levels[i].Cost.Show($"{cost}");
        }
        Show(item.unitSalePrice);
        Open();
    }

    /// <summary>Shows a price without setting it, rounded to cents.</summary>
    void Show(float wanted)
    {
        draftSalePrice = Math.Clamp(MathF.Round(wanted, 2), data!.unitPurchasePrice, data.maxUnitSalePrice);
        slider.Value = (draftSalePrice - data.unitPurchasePrice) / MathF.Max(0.01f, data.maxUnitSalePrice - data.unitPurchasePrice);
        price.Text = StationCurrencyFormatter.Full(draftSalePrice);
        profit.Text = StationCurrencyFormatter.Full(draftSalePrice - data.unitPurchasePrice);
        energyText.Show($"{ProductSettings.EnergyCost(data, draftSalePrice)}");
        OnboardingConfirmButton.Disabled =
            ProductSettings.ChangeWanted.On(data) && Money.Cents(draftSalePrice) == Money.Cents(data.unitSalePrice);
    }

    void OnOKButtonClicked()
    {
        if (ProductSettings.TryCommitPrice(data!, draftSalePrice, energy))
            Close();
    }

    /// <summary>Changes the price by one cent for a tap, and repeats while the button or its key is held.</summary>
    sealed class Stepper(PricePanel panel, Button button, string key, float by) : Component
    {
        double next;
        bool isKeyDown; // only if pressed since the window opened: players may still hold A or D from walking
        bool vibrate;

        protected override void Created() => button.PressedDown.Add(Step);
        protected override void Disabled() => isKeyDown = false;

        protected override void Update()
        {
            var pressed = App.Input.WasPressed(key);
            isKeyDown = pressed || isKeyDown && App.Input.IsHeld(key);
            if (pressed || (button.IsHeld || isKeyDown) && Clock.Now >= next)
                Step();
        }

        void Step()
        {
            panel.Show(panel.draftSalePrice + by);
            next = Clock.Now + StepSeconds;
            if (vibrate)
                Vibrations.Soft();
            vibrate = !vibrate;
        }
    }
}
