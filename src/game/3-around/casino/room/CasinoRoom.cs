using Tollaven.Engine;

namespace Tollaven;

/// <summary>Marks the casino's root node, and knows where the player arrives.</summary>
public sealed class CasinoRoom(Node arrival) : Component
{
    public static readonly RoomLight Light = new() { Above = "#FBF0E2", Below = "#D6C4D0", Side = "#85765F", ShadeTint = "#8468A0" };

    /// <summary>Inside the casino it is always night, without any sunlight.</summary>
    public static readonly Sky Sky = Sky.Night with { SunStrength = 0, Fog = 0, Glow = 1.15f, Lamps = 0, Stars = 0 };
    public const float Bloom = 0.45f;

    public Node Arrival => arrival;
}
