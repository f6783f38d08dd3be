using Tollaven.Engine;

namespace Tollaven;

/// <summary>A loading screen between the station and the casino. A new one is made for each journey.</summary>
public abstract class CasinoTransitionLook(string name) : Element(name)
{
    /// <summary>The progress from 0 to 1. It never goes down, and the bar follows it smoothly.</summary>
    protected float Target { get; private set; }
    public abstract bool IsComplete { get; }

    public void Progress(float value)
    {
        if (value > Target)
            Target = MathF.Min(value, 1);
    }

    /// <summary>Uncovers the world. 0 covers it completely, 1 shows all of it.</summary>
    public virtual void Reveal(float value) => Opacity = 1 - Geometry.Smooth(value);
    public virtual float RevealTime => 0.2f;

    public abstract void Tick(float delta);
}
