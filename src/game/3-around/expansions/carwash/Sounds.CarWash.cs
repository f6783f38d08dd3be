namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound foamSpray = InTheBay("foamSpray", 0.45f), waterJet = InTheBay("waterJet", 0.5f);
    public static readonly Sound foamSplat = InTheBay("foamSplat", 0.55f), waterSplash = InTheBay("waterSplash", 0.6f);
    public static readonly Sound gunTrigger = InTheBay("gunTrigger", 0.5f), gunRelease = InTheBay("gunRelease", 0.45f);
    public static readonly Sound foamFizz = InTheBay("foamFizz", 0.5f), bubbles = InTheBay("bubbles", 0.6f);
    public static readonly Sound sparkle = InTheBay("sparkle", 0.5f), drips = InTheBay("drips", 0.45f);

    static Sound InTheBay(string clip, float volume) => new(clip, volume, Near: 2.5f, Far: 18);
}
