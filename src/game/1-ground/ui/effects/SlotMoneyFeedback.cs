using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Animates a wallet: it grows and rings with every coin that lands, counts up, and shows how much was gained or spent.</summary>
public sealed class SlotMoneyFeedback : Component
{
    const int Sparks = 8;
    const double SparkTime = 0.34;
    const double PulseGap = 0.09; // coins that land within this time cause only one pulse

    static readonly TextStyle gainStyle = new(StationUITheme.TitleFont, 26)
    {
        Colour = "#FFFAC4",
        Foot = "#FFD659",
        Outline = 0.1f,
        OutlineColour = "#3D2300",
        LeastSize = 16,
    };

    readonly Element plaque;
    readonly Label balance, gain;
    readonly PictureView icon;
    readonly Panel halo;
    readonly Shape sparks;
    readonly Func<double, string> format, deltaFormat;
    float sparkAge;
    double displayedBalance, actualBalance = double.NaN;
    double nextImpact, nextHaptic, lastArrival = double.NegativeInfinity;
    bool individualArrivals;
    Tween? counting;

    public SlotMoneyFeedback(Element plaque, Label balance, PictureView icon, Func<double, string> format,
        Func<double, string>? deltaFormat = null)
    {
        this.plaque = plaque;
        this.balance = balance;
        this.icon = icon;
        this.format = format;
        this.deltaFormat = deltaFormat ?? format;
        halo = plaque.Add(new Panel(new(30, new Coat(-2, "#FFC740") { Softness = 16 }), "Wallet gold glow") { Floats = true, Opacity = 0 });
        halo.Order = 0;
        sparks = plaque.Add(new Shape(DrawSparks, "Arrival sparkle") { Floats = true, Active = false });
        gain = plaque.Add(new Label("", gainStyle, "Cash gained")
        {
            Verbatim = true,
            Floats = true,
            Anchor = Anchor.Bottom,
            Pivot = new(0.5f, 0),
            Offset = new(0, 6),
            Size = new(150, 34),
            Active = false,
        });
    }

    /// <summary>Shows the amount gained or spent, below the wallet. A larger wallet can change the label's style and size.</summary>
    public Label Gain => gain;
    /// <summary>Vibration when the last coin lands. If it is set, the other coins cause none.</summary>
    public Action? CollectedHaptic { get; init; }

    /// <summary>Counts up if coins have just arrived. Any other change appears at once.</summary>
    public void RefreshBalance(double value, bool immediate = false)
    {
        if (!immediate && value > actualBalance && Clock.Now - lastArrival <= 1)
            CountTo(value);
        else
            Show(value);
    }

    public void Show(double value)
    {
        counting?.Stop();
        displayedBalance = actualBalance = value;
        balance.Text = format(value);
    }

    /// <summary>Counts up to an amount, and shows the gain below the wallet.</summary>
    public void CountTo(double value)
    {
        var from = displayedBalance;
        ShowDelta(value - actualBalance);
        actualBalance = value;
        counting = plaque.Tween("count", 0.62, share =>
        {
            displayedBalance = share < 1 ? from + (value - from) * share : value;
            balance.Text = format(displayedBalance);
        }).Ease(Ease.CubicOut);
    }

    /// <summary>Shrinks the wallet for a moment, and shows what was spent.</summary>
    public void ShowSpend(double amount)
    {
        if (!(amount > 0) || !IsLive)
            return;
        Swell(0.96f, 0.84f, 0.075, 0.24);
        ShowDelta(-amount);
    }

    /// <summary>
    /// Call this when coins begin to fly to the wallet. With individual arrivals, the wallet grows with each coin, but less.
    /// </summary>
    public void BeginCollection(bool individualArrivals = false)
    {
        this.individualArrivals = individualArrivals;
        nextImpact = 0;
        nextHaptic = 0;
        Glow(0, 0.28f, 0.2).Then(() => Glow(0.28f, 0, 0.5).Wait(1.7));
    }

    public void OnArrival(int arrived, int total)
    {
        var last = arrived == total;
        lastArrival = Clock.Now;
        if (!IsLive || !last && !individualArrivals && Clock.Now < nextImpact)
            return;
        nextImpact = Clock.Now + PulseGap;
        if (individualArrivals)
            Swell(last ? 1.17f : 1.055f, 1.14f, 0.025, 0.25);
        else
            Swell(last ? 1.17f : 1.11f, 1.25f, 0.065, 0.25);
        Glow(last ? 0.8f : 0.55f, 0, last ? 0.65 : 0.3);
        sparks.Active = true;
        plaque.Tween("sparks", SparkTime, age =>
        {
            sparkAge = age;
            sparks.Redraw();
        }).Ease(Ease.Linear).Then(() => sparks.Active = false);
        if (last)
            (CollectedHaptic ?? Vibrations.Medium)();
        else if (CollectedHaptic == null && Clock.Now >= nextHaptic)
        {
            nextHaptic = Clock.Now + 0.2;
            Vibrations.Light();
        }
        // The tone climbs as the coins come in.
        (last ? Sounds.lastCoinLands : Sounds.coinLands).Play(pitch: 0.95f + 0.4f * arrived / total);
    }

    /// <summary>Call this when all coins have landed, or if their flight was stopped.</summary>
    public void EndCollection() => Glow(halo.Opacity, 0, 0.3);

    protected override void Disabled()
    {
        counting?.Stop();
        plaque.Zoom = 1;
        icon.Zoom = 1;
        halo.Opacity = 0;
        gain.Active = false;
        sparks.Active = false;
        (actualBalance, lastArrival) = (double.NaN, double.NegativeInfinity);
    }

    void Swell(float by, float iconBy, double there, double back)
    {
        void Set(float size, float iconSize) =>
            (plaque.Zoom, icon.Zoom) = (size, iconSize);
        plaque.Tween("swell", there, share => Set(Geometry.Lerp(1, by, share), Geometry.Lerp(1, iconBy, share)))
            .Then(() => plaque.Tween("swell", back, share => Set(Geometry.Lerp(by, 1, share), Geometry.Lerp(iconBy, 1, share)))
                .Ease(Ease.BackOut));
    }

    Tween Glow(float from, float to, double time) => plaque.Tween("glow", time, share => halo.Opacity = Geometry.Lerp(from, to, share));

    void ShowDelta(double amount)
    {
        gain.Text = (amount < 0 ? "-" : "+") + deltaFormat(Math.Abs(amount)).TrimStart('+', '-');
        gain.Active = true;
        plaque.Tween("gain", 0.9, share =>
        {
            var size = Geometry.Lerp(0.8f, 1.06f, Ease.BackOut.At(MathF.Min(share / 0.2f, 1)));
            (gain.Zoom, gain.Position) = (size, new(0, -12 * share, 0));
            gain.Opacity = Math.Clamp((1 - share) / 0.4f, 0, 1);
        }).Ease(Ease.Linear).Then(() => gain.Active = false);
    }

    /// <summary>Draws a ring of sparks that bursts out of the icon.</summary>
    void DrawSparks(Pen pen, Vector2 size)
    {
        var centre = icon.Bounds.Centre;
        var unit = size.Y / 60;
        var left = 1 - sparkAge;
        for (var i = 0; i < Sparks; i++)
        {
            var way = new Vector2(MathF.Cos(MathF.Tau * i / Sparks), MathF.Sin(MathF.Tau * i / Sparks));
            var from = centre + way * (14 + 34 * sparkAge) * unit;
            pen.Line([from, from + way * 12 * left * unit], MathF.Max(4 * left * unit, 0.5f), new Colour(1, 0.9f, 0.5f, left));
        }
    }
}
