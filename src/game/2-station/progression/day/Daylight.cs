using Tollaven.Engine;

namespace Tollaven;

/// <summary>The light at each hour of the day. It slowly gets dark in the evening, and it is night by closing time.</summary>
public static class Daylight
{
    const float darkeningStartHour = 17, duskEndHour = 20;
    const float duskEndNight = 0.8f;

    /// <summary>Sets sun, sky and lamps for this hour.</summary>
    public static void Show(Place place, float hour)
    {
        var night = NightBlendAt(hour);
        place.SetSky(Sky.At(night), night / 2); // with more bloom, the tills and price tags indoors would be hard to read
        Game.App.Look.Numbers[EveningLights.Night] = night;
    }

    public static string IconAt(float hour) => NightBlendAt(hour) >= 0.5f ? "Night" : hour >= darkeningStartHour ? "Sunset" : "Sun";

    /// <summary>Rises from 0 by day to 1 at closing time.</summary>
    static float NightBlendAt(float hour) => hour < duskEndHour
        ? duskEndNight * Smooth(darkeningStartHour, duskEndHour, hour)
        : duskEndNight + (1 - duskEndNight) * Smooth(duskEndHour, DayNightCycle.endHour, hour);

    static float Smooth(float from, float to, float hour) => Geometry.Smooth(Math.Clamp((hour - from) / (to - from), 0, 1));
}
