using Tollaven.Engine;

namespace Tollaven;

/// <summary>A bar that fills from the left. Changes are animated.</summary>
public sealed class Meter : Element
{
    public enum Filler { Green, Amber, Blue }

    const double GlideTime = 0.25;
    const float SmallestGlide = 0.005f; // a change of about a pixel, such as one litre, needs no animation

    readonly Element fill;
    Tween? glide;
    float share, shown;

    /// <summary>The empty part is brown on paper, and grey everywhere else.</summary>
    public Meter(Filler filler, bool onPaper = false) : base("Meter")
    {
        Height = 16;
        Add(new Panel(onPaper ? PaperTrack : GreyTrack));
        fill = Add(new Panel(filler switch { Filler.Green => Green, Filler.Amber => Amber, _ => Blue }) { Margin = 1.1f });
        Show(0);
    }

    /// <summary>From 0 to 1.</summary>
    public float Share
    {
        get => share;
        set
        {
            value = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : 0;
            if (MathF.Abs(value - share) < 1e-4f)
                return;
            share = value;
            glide?.Stop();
            if (IsInScene && IsActive && MathF.Abs(value - shown) > SmallestGlide)
                Glide(shown, value);
            else
                Show(value);
        }
    }

    void Glide(float from, float to) =>
        glide = this.Tween("fill", GlideTime, t => Show(Geometry.Lerp(from, to, t))).Ease(Ease.CubicOut);

    /// <summary>
    /// Shows a value without an animation, for values that already change smoothly. "from" is the left end of the filled part.
    /// </summary>
    public void ShowAtOnce(float value, float from = 0) => Show(share = value, from);

    void Show(float value, float from = 0)
    {
        shown = value;
        fill.Active = value > 0.001f;
        fill.Anchor = new(from, 0, value, 1);
    }

    const float Round = 999;
    static readonly Finish
        GreyTrack = new(Round, new(0, "#E0DDD5", "#FFFCF5"), new(1.1f, "#777E7B", "#B8B8AF")),
        PaperTrack = new(Round, new(0, "#CBB496", "#F8E8CF"), new(1.1f, "#D7BFA0", "#E7CFAE")),
        Green = Filling("#83F74A", "#0CAA30"), Amber = Filling("#FFE572", "#FFB62E"), Blue = Filling("#4CD8FF", "#087CF2");

    static Finish Filling(Colour top, Colour foot) =>
        new(Round, new(0, top, foot), new(2, "#FFFFFFB3", "#FFFFFF00") { Sides = new(2, 0), MostHeight = 3, Radius = 1.5f });
}
