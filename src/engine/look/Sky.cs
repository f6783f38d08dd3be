using System.Numerics;

namespace Tollaven.Engine;

/// <summary>The light outdoors at a certain time of the day.</summary>
public readonly record struct Sky
{
    public Colour Sun { get; init; }
    public float SunStrength { get; init; }
    /// <summary>In degrees above the horizon. SunHeading is the direction that the sun shines from.</summary>
    public float SunHeight { get; init; }
    public float SunHeading { get; init; }
    /// <summary>The ambient light on surfaces that face up. Below is for those that face down.</summary>
    public Colour Above { get; init; }
    public Colour Below { get; init; }
    /// <summary>Multiplied with the ambient light in corners and under things.</summary>
    public Colour ShadeTint { get; init; }
    public Colour Zenith { get; init; }
    /// <summary>Distant things also fade into this colour.</summary>
    public Colour Horizon { get; init; }
    /// <summary>The share of a thing that the fog hides per metre.</summary>
    public float Fog { get; init; }
    /// <summary>The brightness of glowing things, such as signs.</summary>
    public float Glow { get; init; }
    /// <summary>How brightly the lamps outdoors shine, from 0 to 1.</summary>
    public float Lamps { get; init; }
    /// <summary>The strength of the glow around the setting sun, from 0 to 1.</summary>
    public float Afterglow { get; init; }
    /// <summary>
    /// Where the sun is seen in the sky, in degrees above the horizon. It goes on sinking at night, when SunHeight is already the height
    /// of the moonlight.
    /// </summary>
    public float SunSeenAt { get; init; }
    /// <summary>How clearly the moon and the stars are seen, from 0 to 1.</summary>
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

    // Blending directly from blue to orange would make the sky grey halfway. So it turns golden before dusk, and violet afterwards.
    static readonly Sky Golden = Day.Mix(Dusk, 0.5f) with
    { Sun = "#FFC482", SunStrength = 0.95f, Above = "#ADA9CC", Zenith = "#3478D6", Horizon = "#FFDCA4" };
    static readonly Sky Twilight = Dusk.Mix(Night, 0.5f) with { Zenith = "#12206A", Horizon = "#8E56A0", Stars = 0.4f };
    static readonly Sky[] evening = [Day, Golden, Dusk, Twilight, Night];

    /// <summary>Blends from day (0) through dusk (0.5) to night (1).</summary>
    public static Sky At(float night)
    {
        var along = Math.Clamp(night, 0, 1) * (evening.Length - 1);
        var from = Math.Min((int)along, evening.Length - 2);
        // Shadows don't move with the sun, because then the whole town's shadows would have to be drawn again in every frame. Instead,
        // they fade out and come back in the next direction.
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
    // Lower than its light suggests, so that players see it without looking up.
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
