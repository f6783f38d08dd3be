namespace Tollaven.Engine;

/// <summary>How a change speeds up at its beginning and slows down at its end.</summary>
public enum Ease
{
    Linear,
    SineIn, SineOut, SineInOut,
    QuadIn, QuadOut, QuadInOut,
    CubicIn, CubicOut, CubicInOut,
    QuartOut,
    BackIn, BackOut,
    BounceOut,
    ElasticOut,
}

public static class Easing
{
    const float Overshoot = 1.70158f;

    /// <summary>Converts a share of the time to a share of the change. Back and Elastic briefly go below 0 or above 1.</summary>
    public static float At(this Ease ease, float t)
    {
        var rest = 1 - t;
        return ease switch
        {
            Ease.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.SineOut => MathF.Sin(t * MathF.PI / 2),
            Ease.SineInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.QuadIn => t * t,
            Ease.QuadOut => 1 - rest * rest,
            Ease.QuadInOut => t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest,
            Ease.CubicIn => t * t * t,
            Ease.CubicOut => 1 - rest * rest * rest,
            Ease.CubicInOut => t < 0.5f ? 4 * t * t * t : 1 - 4 * rest * rest * rest,
            Ease.QuartOut => 1 - rest * rest * rest * rest,
            Ease.BackIn => t * t * ((Overshoot + 1) * t - Overshoot),
            Ease.BackOut => 1 - rest * rest * ((Overshoot + 1) * rest - Overshoot),
            Ease.BounceOut => Bounce(t),
            Ease.ElasticOut => t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1,
            _ => t,
        };
    }

    static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t -= 1.5f / 2.75f) * t + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t -= 2.25f / 2.75f) * t + 0.9375f,
        _ => 7.5625f * (t -= 2.625f / 2.75f) * t + 0.984375f,
    };
}
