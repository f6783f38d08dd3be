using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>Sizes that must not keep growing while the game is played.</summary>
sealed class GrowthFacts : IFacts
{
    public Fact[] All =>
    [
        new("heap_mb", _ => GC.GetTotalMemory(forceFullCollection: true) >> 20),
        new("save_kb", visitor => new DirectoryInfo(visitor.Data).GetFiles("*.json").Sum(file => file.Length) >> 10),
        new("components", visitor => visitor.Station!.InChildren<Component>().Count()),
    ];
}
