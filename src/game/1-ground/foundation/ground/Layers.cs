namespace Tollaven;

/// <summary>Layers of nodes. A ray can be limited to some of them.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int IgnoreRaycast = 2;
    /// <summary>Things that the player can aim at and use.</summary>
    public const int Interactable = 15;
    public const int Player = 17;
    public const int Customer = 18;
    public const int Car = 19;

    public static int Mask(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers)
            mask |= 1 << layer;
        return mask;
    }
}
