namespace Tollaven.Engine;

/// <summary>A point that gives light from dusk on, without shadows.</summary>
public sealed class Lamp : Component
{
    public Colour Colour { get; set; } = new(0.955f, 0.816f, 0.687f);
    public float Strength { get; set; } = 3.6f;
    /// <summary>Metres until nothing of it is left.</summary>
    public float Reach { get; set; } = 9.5f;

    protected override void Enabled() => App.Look.Add(this);
    protected override void Disabled() => App.Look.Remove(this);
}
