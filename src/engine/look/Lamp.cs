namespace Tollaven.Engine;

/// <summary>A lamp that shines from dusk on. It casts no shadows.</summary>
public sealed class Lamp : Component
{
    public Colour Colour { get; set; } = new(0.955f, 0.816f, 0.687f);
    public float Strength { get; set; } = 3.6f;
    /// <summary>The distance in metres at which its light ends.</summary>
    public float Reach { get; set; } = 9.5f;

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
