using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

/// <summary>Plays the scripts in tests/play/visits to their end. Their pictures need a window, so they are skipped here.</summary>
public sealed class VisitTests
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "visits");

    public static TheoryData<string> Visits => [.. Directory.EnumerateFiles(Folder).Select(file => Path.GetFileName(file)).Order()];

    [Theory]
    [MemberData(nameof(Visits))]
    public void EveryStepOfTheScriptSucceeds(string file)
    {
        var steps = File.ReadLines(Path.Combine(Folder, file)).Where(line => !line.StartsWith("picture ", StringComparison.Ordinal));
        using var output = new StringWriter();
        using var script = new Script(output);
        Assert.True(script.Play(["option window off", .. steps]), $"{output}");
    }
}
