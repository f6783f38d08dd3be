using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player sees on the way to the casino and back. A look of it is made for one journey.</summary>
public abstract class CasinoTransitionLook(string name) : Element(name)
{
    /// <summary>Only ever raised; what is shown follows gently.</summary>
    protected float Target { get; private set; }
    public abstract bool IsComplete { get; }

    public void Progress(float value)
    {
        if (value > Target)
            Target = MathF.Min(value, 1);
    }

    /// <summary>The world comes back into sight, from 0 to 1.</summary>
    public virtual void Reveal(float value) => Opacity = 1 - Geometry.Smooth(value);
    public virtual float RevealTime => 0.2f;

    public abstract void Tick(float delta);
}
