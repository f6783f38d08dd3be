using Tollaven.Engine;

namespace Tollaven;

/// <summary>The tablet's battery. It is as full as the battery of the player's own computer.</summary>
public sealed class TabletBattery : Element
{
    const double CheckEvery = 10;

    readonly Panel charge = new(new(1.5f, new Coat(0, "#7FDC62", "#1EA445")));
    readonly Throttle checks = new(CheckEvery);

    public TabletBattery() : base("Battery")
    {
        Add(new IconView("Battery"));
        // The space inside the icon's frame.
        Add(new Element { Anchor = new(0.145f, 0.24f, 0.8f, 0.76f) }).Add(charge);
        Add(new EachFrame(() =>
        {
            if (checks.Allows(App.Real))
                Show(App.BatteryLevel);
        }));
    }

    /// <summary>Shows an empty frame if the level is unknown.</summary>
    public void Show(float? level)
    {
        charge.Active = level > 0;
        charge.Anchor = new(0, 0, Math.Clamp(level ?? 0, 0, 1), 1);
    }
}
