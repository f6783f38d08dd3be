namespace Tollaven.Engine;

/// <summary>What a node is made of: other nodes, and the components that give it life.</summary>
public abstract class Part
{
    public bool IsDestroyed { get; private protected set; }

    internal abstract void Join(Node parent);
    public abstract void Destroy();
}

public static class Parts
{
    /// <summary>The thing itself, or null when it is gone: for fields that may outlive what they point at.</summary>
    public static T? Alive<T>(this T? part) where T : Part => part is { IsDestroyed: false } ? part : null;
}
