namespace Tollaven.Engine;

/// <summary>Something that can be added to a node: a component or another node.</summary>
public abstract class Part
{
    public bool IsDestroyed { get; private protected set; }

    internal abstract void Join(Node parent);
    public abstract void Destroy();
}

public static class Parts
{
    /// <summary>Returns the part, or null if it has been destroyed. Use it for fields whose target may be destroyed at any time.</summary>
    public static T? Alive<T>(this T? part) where T : Part => part is { IsDestroyed: false } ? part : null;
}
