using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows what a driver owes: the litres, the price of a litre, and the total.</summary>
public sealed class FuelBillPanel : CheckoutPanel
{
    readonly Label litres, total;

    public FuelBillPanel() : base("Fuel bill", Paper)
    {
        Height = 320;
        Title("Fuel", "FUEL");
        Add(new Panel(Glass)).Put(26, 86, 418, 206);
        Write("LITRES", 50, 134, 150, 24, Dim);
        litres = Write("", 180, 134, 240, 32, Bright, Align.End);
        Add(new Panel(new(1, new Coat(0, Dim.Fade(0.35f))))).Put(50, 170, 370, 2);
        Write("TOTAL", 50, 232, 150, 26, Dim, bold: true);
        total = Write("", 180, 232, 240, 54, Lit, Align.End, bold: true);
    }

    public static string Calculation(Car car) => $"{car.currentFuelAmount} × {StationCurrencyFormatter.Full(car.unitPrice)}";

    public void Open(Car car)
    {
        litres.Text = Calculation(car);
        total.Text = StationCurrencyFormatter.FullCents(car.Bill);
        SlideIn();
    }
}
