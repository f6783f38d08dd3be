/*
 * Declares the sounds that the day cycle and its results card play, such as dayEnd as the screen
 * darkens and counting while an amount rises.
 */
namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound dayEnd = new("dayEnd", 0.6f);
    public static readonly Sound dayStart = new("dayStart", 0.6f);
    public static readonly Sound counting = new("tick", 0.3f);
    public static readonly Sound counted = new("coin", 0.19f);
    public static readonly Sound gift = new("gift", 0.7f);
    public static readonly Sound levelUp = new("levelUp", 0.7f);
    public static readonly Sound star = new("star", 0.5f);
}
