using Tollaven.Engine;

namespace Tollaven;

/// <summary>The screen of a charger. It says "Ready" or "Plug in", or shows how full the car's battery is.</summary>
public sealed class EvChargerScreen : Canvas
{
    const float BarWidth = 152;

    static readonly Colour readyColor = "#9EEBBD", waitingColor = "#FFB840";

    readonly Label percent, status, ready, waiting;
    readonly Panel bar;

    public EvChargerScreen() : base("Charger screen")
    {
        UnitsPerMetre = 400;
        Size = new(208, 152);
        Position = new(0, 0, 0.004f);
        Add(new Panel(new(14, new Coat(0, "#0B1F33", "#143A52"))));
        Add(new Panel(new(10, new Coat(0, "#DFF5FF"), new Coat(4, "#0B1F33")))).Put(16, 14, BarWidth + 16, 46);
        Add(new Panel(new(3, new Coat(0, "#DFF5FF")))).Put(BarWidth + 34, 28, 7, 18);
        bar = Add(new Panel(new(4, new Coat(0, "#7DFFB0", "#22C76A")))).Put(24, 22, BarWidth, 30);
        Label Words(string text, float size, Colour colour) => Add(new Label(text, StationUITheme.Hud(size, colour, Align.Centre)));
        percent = Add(new Label("", StationUITheme.Hud(54, Colour.White, Align.Centre) with { EvenDigits = true })).Put(8, 60, 192, 62);
        status = Words("Charging", 24, readyColor).Put(8, 118, 192, 30);
        ready = Words("Ready", 48, readyColor).Put(8, 68, 192, 72);
        waiting = Words("Plug in", 48, waitingColor).Put(8, 68, 192, 72);
        Show(null);
    }

    public void Show(EvChargingCar? visit)
    {
        percent.Active = status.Active = bar.Active = visit?.phase == EvChargingCar.Phase.Charging;
        waiting.Active = visit?.phase == EvChargingCar.Phase.Waiting;
        ready.Active = !bar.Active && !waiting.Active;
        if (waiting.Active)
            waiting.Opacity = 0.8f + 0.2f * (float)Math.Sin(6 * Clock.Now);
        if (!bar.Active)
            return;
        percent.Show($"{(int)(visit!.Level * 100)}%");
        bar.Width = BarWidth * visit.Level;
    }
}
