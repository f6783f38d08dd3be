using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The light out of doors at some hour.</summary>
public readonly record struct Sky
{
    public Colour Sun { get; init; }
    public float SunStrength { get; init; }
    /// <summary>Degrees above the horizon, and the heading it shines from.</summary>
    public float SunHeight { get; init; }
    public float SunHeading { get; init; }
    /// <summary>Light from all around, for what faces up and what faces down.</summary>
    public Colour Above { get; init; }
    public Colour Below { get; init; }
    /// <summary>What the light from all around becomes in corners and under things.</summary>
    public Colour ShadeTint { get; init; }
    public Colour Zenith { get; init; }
    /// <summary>Also the colour that far things fade into.</summary>
    public Colour Horizon { get; init; }
    /// <summary>How much of a thing the air hides, per metre.</summary>
    public float Fog { get; init; }
    /// <summary>How bright signs and lamps shine by themselves.</summary>
    public float Glow { get; init; }
    /// <summary>How much the lamps outside are turned up.</summary>
    public float Lamps { get; init; }

    public static readonly Sky Day = new()
    {
        Sun = "#FFF2DE",
        SunStrength = 1,
        SunHeight = 43,
        SunHeading = 215,
        Above = "#C6D1E8",
        Below = "#DAC5B3",
        ShadeTint = "#907899",
        Zenith = "#4AA9F0",
        Horizon = "#B8E2FB",
        Fog = 0.0014f,
        Glow = 0.95f,
    };

    public static readonly Sky Dusk = new()
    {
        Sun = "#FF9A5C",
        SunStrength = 0.45f,
        SunHeight = 9,
        SunHeading = 262,
        Above = "#7A78B4",
        Below = "#6B5670",
        ShadeTint = "#4C3A66",
        Zenith = "#1F3A98",
        Horizon = "#FFA678",
        Fog = 0.0022f,
        Glow = 1.15f,
        Lamps = 1,
    };

    public static readonly Sky Night = new()
    {
        Sun = "#8FA8FF",
        SunStrength = 0.06f,
        SunHeight = 50,
        SunHeading = 140,
        Above = "#4A5390",
        Below = "#3A3556",
        ShadeTint = "#3A3054",
        Zenith = "#0A1238",
        Horizon = "#2A3A78",
        Fog = 0.003f,
        Glow = 1.2f,
        Lamps = 1,
    };

    /// <summary>From day (0) over dusk (0.5) to night (1).</summary>
    public static Sky At(float night) => night < 0.5f ? Day.Mix(Dusk, Math.Max(night, 0) * 2) : Dusk.Mix(Night, Math.Min(night, 1) * 2 - 1);

    public Sky Mix(Sky other, float share)
    {
        if (share <= 0)
            return this;
        if (share >= 1)
            return other;
        return new()
        {
            Sun = Sun.Mix(other.Sun, share),
            SunStrength = Geometry.Lerp(SunStrength, other.SunStrength, share),
            SunHeight = Geometry.Lerp(SunHeight, other.SunHeight, share),
            SunHeading = SunHeading + Geometry.AngleTo(SunHeading, other.SunHeading) * share,
            Above = Above.Mix(other.Above, share),
            Below = Below.Mix(other.Below, share),
            ShadeTint = ShadeTint.Mix(other.ShadeTint, share),
            Zenith = Zenith.Mix(other.Zenith, share),
            Horizon = Horizon.Mix(other.Horizon, share),
            Fog = Geometry.Lerp(Fog, other.Fog, share),
            Glow = Geometry.Lerp(Glow, other.Glow, share),
            Lamps = Geometry.Lerp(Lamps, other.Lamps, share),
            ShadowFrom = share < 0.5f ? ToSun : other.ToSun,
            ShadowStrength = Math.Abs(share * 2 - 1),
        };
    }

    /// <summary>The direction the sunlight comes from.</summary>
    public Vector3 ToSun => Geometry.Turn(SunHeading, -SunHeight).Forward();

    // Shadows don't wander with the sun: all of the town's would have to be drawn anew in every frame. They fade out
    // and come back on the other side.
    readonly Vector3? shadowFrom;
    readonly float? shadowStrength;
    internal Vector3 ShadowFrom
    {
        get => shadowFrom ?? ToSun;
        init => shadowFrom = value;
    }
    internal float ShadowStrength
    {
        get => shadowStrength ?? 1;
        init => shadowStrength = value;
    }
}
