using Tollaven.Engine;

namespace Tollaven;

/// <summary>A badge that attracts attention. It hops now and then, with turning rays behind it and sparkles around it.</summary>
sealed class TabletShopAttention : Element
{
    const float hopInterval = 2.4f, HopSeconds = 0.75f;

    static readonly Colour gold = "#FFBE3D";
    static readonly Finish badge = new(18, new(0, "#53281840") { Down = 2 }, new(0, "#FFFFFF"), new(2.5f, "#FF6456", "#E92516"));
    static readonly Anchor[] sparklePlaces = [new(-0.08f, -0.05f), new(1.02f, 1.1f), new(0.2f, 1.35f)];

    readonly Element rays, pulse;
    readonly Element[] sparkles;
    readonly float hopOffset;

    /// <param name="hopOffset">Seconds by which its hops are shifted, so that neighbours don't hop together.</param>
    public TabletShopAttention(string word, float hopOffset) : base("Attention")
    {
        this.hopOffset = hopOffset;
        rays = Add(new Rays(10, gold.Fade(0.4f)) { Anchor = Anchor.Centre, Size = new(96) });
        pulse = Add(new Element
        {
            Content = { new Panel(badge), new Label(word, TabletShopVisuals.Heavy(21, Colour.White, Align.Centre)) { Margin = new(7, 0) } },
        });
        sparkles = [.. sparklePlaces.Select(place => Add(new Glint(22, "#FFD064") { Anchor = place }))];
        Add(new EachFrame(() => Pose(App.Real.Now)));
    }

    void Pose(double t)
    {
        rays.Zoom = 1 + 0.07f * (float)Math.Sin(3.1 * t);
        rays.Angle = (float)(38 * t % 360);

        var size = 1 + 0.035f * (float)Math.Sin(4.2 * t);
        var hop = MathF.Min(1, (float)((t + hopOffset) % hopInterval) / HopSeconds);
        var (swing, left) = (hop * MathF.PI, (1 - hop) * (1 - hop));
        var (swell, squash) = (0.24f * left * MathF.Sin(3 * swing), 0.07f * left * MathF.Sin(6 * swing));
        pulse.Scale = new(size + swell + squash, size + swell - squash, 1);
        pulse.Angle = -11 * left * MathF.Sin(4 * swing);

        for (var i = 0; i < sparkles.Length; i++)
        {
            var flash = 2 * (float)((0.8 * t + 0.37 * i) % 1);
            sparkles[i].Active = flash < 1;
            sparkles[i].Zoom = MathF.Sin(flash * MathF.PI);
            sparkles[i].Angle = -90 * flash;
        }
    }
}
