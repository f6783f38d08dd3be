namespace Tollaven.Play;

/// <summary>Something a script can print or expect.</summary>
public sealed record Fact(string Name, Func<Visitor, object?> Read);

/// <summary>The facts of one area. Whatever implements this is found without being listed.</summary>
interface IFacts
{
    Fact[] All { get; }
}
