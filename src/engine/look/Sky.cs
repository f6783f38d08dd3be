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
    /// <summary>How brightly the sky burns around the sun.</summary>
    public float Afterglow { get; init; }
    /// <summary>Degrees above the horizon where the sun is seen. It goes on sinking while the moon takes over the light.</summary>
    public float SunSeenAt { get; init; }
    /// <summary>How clearly moon and stars are seen.</summary>
    public float Stars { get; init; }

    public static readonly Sky Day = new()
    {
        Sun = "#FFF2DE",
        SunStrength = 1,
        SunHeight = 43,
        SunHeading = 215,
        Above = "#DDD0E2",
        Below = "#DAC5B3",
        ShadeTint = "#907899",
        Zenith = "#4AA9F0",
        Horizon = "#B8E2FB",
        Fog = 0.0014f,
        Glow = 0.95f,
        SunSeenAt = 30,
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
        Afterglow = 1,
        SunSeenAt = 9,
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
        SunSeenAt = -12,
        Stars = 1,
    };

    // Halfway between blue and orange lies grey. The way leads round it: through gold before dusk, through violet after.
    static readonly Sky Golden = Day.Mix(Dusk, 0.5f) with
    { Sun = "#FFC482", SunStrength = 0.95f, Above = "#ADA9CC", Zenith = "#3478D6", Horizon = "#FFDCA4" };
    static readonly Sky Twilight = Dusk.Mix(Night, 0.5f) with { Zenith = "#12206A", Horizon = "#8E56A0", Stars = 0.4f };
    static readonly Sky[] evening = [Day, Golden, Dusk, Twilight, Night];

    /// <summary>From day (0) over dusk (0.5) to night (1).</summary>
    public static Sky At(float night)
    {
        var along = Math.Clamp(night, 0, 1) * (evening.Length - 1);
        var from = Math.Min((int)along, evening.Length - 2);
        // Shadows don't wander with the sun: all of the town's would have to be drawn anew in every frame. They fade out
        // and come back on the other side.
        var shadows = 2 * (int)MathF.Round(along / 2);
        return evening[from].Mix(evening[from + 1], along - from) with
        { ShadowFrom = evening[shadows].ToSun, ShadowStrength = 1 - MathF.Abs(along - shadows) };
    }

    Sky Mix(Sky other, float share)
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
            Afterglow = Geometry.Lerp(Afterglow, other.Afterglow, share),
            SunSeenAt = Geometry.Lerp(SunSeenAt, other.SunSeenAt, share),
            Stars = Geometry.Lerp(Stars, other.Stars, share),
        };
    }

    /// <summary>The direction the sunlight comes from.</summary>
    public Vector3 ToSun => Geometry.Turn(SunHeading, -SunHeight).Forward();

    internal Vector3 ToSunset => Geometry.Turn(Dusk.SunHeading, -SunSeenAt).Forward();
    // Low enough to be seen without looking up.
    internal static Vector3 ToMoon => Geometry.Turn(Night.SunHeading, -Night.SunHeight / 2).Forward();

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
