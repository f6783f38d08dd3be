namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound reelsSpin = new("reelsSpin", 0.22f);
    public static readonly Sound reelLands = new("reelLands", 0.35f);
    public static readonly Sound chipsLand = new("coin", 0.22f);
}
