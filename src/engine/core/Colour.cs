using System.Buffers.Binary;
using System.Globalization;
using System.Numerics;

namespace Tollaven.Engine;

/// <summary>A colour in sRGB, as in a paint program. Each value goes from 0 to 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Clear = new(1, 1, 1, 0);

    /// <summary>Reads "#FFF5DD", or "#FFF5DD80" with an opacity.</summary>
    public static implicit operator Colour(string hex)
    {
        var bits = uint.Parse(hex.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        if (hex.Length == 7)
            bits = bits << 8 | 255;
        return new((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
    }

    /// <summary>Always with the opacity: "#FFF5DD80".</summary>
    public override string ToString() => $"#{BinaryPrimitives.ReverseEndianness(Packed):X8}";

    /// <summary>The grey that looks equally bright.</summary>
    public Colour Grey
    {
        get
        {
            var light = 0.3f * R + 0.59f * G + 0.11f * B;
            return new(light, light, light, A);
        }
    }

    public Colour Fade(float opacity) => this with { A = A * opacity };
    public Colour Mix(Colour other, float share) => new(
        R + (other.R - R) * share, G + (other.G - G) * share, B + (other.B - B) * share, A + (other.A - A) * share);
    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Converts to linear light, in which the world is lit and drawn.</summary>
    public Vector4 Linear() => new(Linear(R), Linear(G), Linear(B), A);
    static float Linear(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    /// <summary>Four bytes, red first in memory.</summary>
    public uint Packed =>
        (uint)(Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24);
    static int Byte(float value) => (int)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
