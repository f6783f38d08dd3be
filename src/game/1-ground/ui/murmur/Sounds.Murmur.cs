namespace Tollaven;

public static partial class Sounds
{
    // Each file is a voice: a series of syllables for a Murmur.
    public static readonly Sound murmurHelper = new("murmurHelper", 0.6f);
    public static readonly Sound murmurStoryteller = new("murmurStoryteller", 0.7f);
    public static readonly Sound murmurOwner = new("murmurOwner", 0.76f);
}
