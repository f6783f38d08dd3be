using System.Numerics;
using System.Runtime.InteropServices;

namespace Tollaven.Engine;

/// <summary>The data that all shaders of a frame share. The order must be the same as in shaders/frame.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameData
{
    public Matrix4x4 ToClip, ToShadow;
    public Vector4 ShadowPixel, Eye, ToSun, Sun, Above, Below, ShadeTint, Zenith, Horizon, Time;

    public void SetSky(Sky sky)
    {
        ToSun = new(sky.ToSun, sky.ShadowStrength);
        Sun = sky.Sun.Linear() * sky.SunStrength;
        Sun.W = sky.Glow;
        Above = sky.Above.Linear();
        Below = sky.Below.Linear();
        ShadeTint = sky.ShadeTint.Linear();
        (Zenith, Horizon) = (sky.Zenith.Linear(), sky.Horizon.Linear());
    }
}
