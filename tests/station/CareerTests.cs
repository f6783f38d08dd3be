using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class CareerTests
{
    [Fact]
    public void AnAveragePlayerGetsToTheCarWashInTime()
    {
        var lines = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "career.txt"));
        var firstPart = lines[..(Array.FindIndex(lines, line => line.StartsWith("career ", StringComparison.Ordinal)) + 1)];
        using var output = new StringWriter();
        using var script = new Script(output);
        Assert.True(script.Play(firstPart), $"{output}");
        Assert.True(StationExpansions.IsOwned(CarWashArea.Id));
    }
}
