using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>What all shaders of one frame share, in the order of shaders/frame.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameData
{
    public const int MostLamps = 24;

    public Matrix4x4 ToClip, ToShadow;
    public Vector4 ShadowEye, ShadowSize, ToMoving, Eye, ToSun, Sun, Above, Below, ShadeTint, Zenith, Horizon, Time;
    public Vector4 RoomAbove, RoomBelow, RoomSide, RoomShade;
    public PerLamp LampPlace, LampColour;
    int count;

    [InlineArray(MostLamps)]
    public struct PerLamp
    {
        Vector4 first;
    }

    public void Take(Sky sky)
    {
        ToSun = new(sky.ToSun, sky.ShadowStrength);
        Sun = sky.Sun.Linear() * sky.SunStrength;
        Sun.W = sky.Glow;
        (Above, Below, ShadeTint) = (sky.Above.Linear(), sky.Below.Linear(), sky.ShadeTint.Linear());
        (Zenith, Horizon) = (sky.Zenith.Linear(), sky.Horizon.Linear());
    }

    public void Take(RoomLight light)
    {
        (RoomAbove, RoomBelow) = (light.Above.Linear(), light.Below.Linear());
        (RoomSide, RoomShade) = (light.Side.Linear(), light.ShadeTint.Linear());
    }

    /// <summary>The lamps that matter most for this picture.</summary>
    public void Take(IReadOnlyList<Lamp> lamps, float light, int most, in Cone cone, Vector3 eye)
    {
        var count = 0;
        if (light > 0.01f)
        {
            Span<float> distances = stackalloc float[MostLamps];
            most = Math.Min(most, MostLamps);
            foreach (var lamp in lamps)
            {
                var place = lamp.Node.WorldPosition;
                if (!cone.Meets(Box.Around(place, new(lamp.Reach * 2))))
                    continue;
                var distance = Vector3.DistanceSquared(place, eye);
                var at = count;
                while (at > 0 && distances[at - 1] > distance)
                    at--;
                if (at >= most)
                    continue;
                for (var i = Math.Min(count, most - 1); i > at; i--)
                    (distances[i], LampPlace[i], LampColour[i]) = (distances[i - 1], LampPlace[i - 1], LampColour[i - 1]);
                (distances[at], LampPlace[at], LampColour[at]) =
                    (distance, new(place, 1 / lamp.Reach), lamp.Colour.Linear() * (lamp.Strength * light));
                count = Math.Min(count + 1, most);
            }
        }
        this.count = count;
        // Shaders go through them all without asking how many there are.
        for (var i = count; i < MostLamps; i++)
            LampPlace[i] = LampColour[i] = default;
    }

    /// <summary>Some lamp lights part of this box.</summary>
    public readonly bool IsLamplit(in Box box)
    {
        for (var i = 0; i < count; i++)
        {
            var lamp = LampPlace[i];
            var place = new Vector3(lamp.X, lamp.Y, lamp.Z);
            if (Vector3.Distance(Vector3.Clamp(place, box.Least, box.Most), place) * lamp.W < 1)
                return true;
        }
        return false;
    }
}
