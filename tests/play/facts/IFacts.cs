namespace Tollaven.Play;

/// <summary>A value that a script can print or expect.</summary>
public sealed record Fact(string Name, Func<Visitor, object?> Read)
{
    /// <summary>True if the fact is already known before the station opens.</summary>
    public bool IsEarly { get; init; }
}

/// <summary>The facts of one area. <see cref="Facts.All"/> finds all implementations automatically.</summary>
interface IFacts
{
    Fact[] All { get; }
}
