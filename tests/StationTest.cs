using Tollaven.Engine;
using Tollaven.Play;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;

// The game has one station at a time.
[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Tollaven.Tests;

/// <summary>A test that opens the real station and plays. An error in the log fails it.</summary>
public abstract class StationTest(Visit visit) : IDisposable
{
    /// <summary>Without a window.</summary>
    protected StationTest(Start start = Start.Open, params string[] settings) : this(new Visit { Start = start, Settings = settings }) { }

    protected Visitor Player { get; } = new Visitor(visit).WaitForStation();
    protected Scene Station => Player.Station!;

    protected static List<ProductBox> Boxes => ActiveSet<ProductBox>.Snapshot([]);
    protected static List<Cabinet> Cabinets => ActiveSet<Cabinet>.Snapshot([]);
    protected static OrderCartManager Cart => The.Orders.orderCartManager;
    /// <summary>The names of the open windows. Empty if there is none.</summary>
    protected static string Window => string.Join(' ', OnboardingModalScope.OpenViews);

    /// <summary>Checks all texts on the screen in every language. Afterwards, the language is English.</summary>
    protected void AssertReadsWell()
    {
        var misprints = Player.MisprintsInAnyLanguage();
        Assert.True(misprints.Count == 0, string.Join('\n', misprints));
    }

    public virtual void Dispose()
    {
        var errors = Player.Errors.ToList();
        Player.Dispose();
        Assert.True(errors.Count == 0, errors.FirstOrDefault());
        GC.SuppressFinalize(this);
    }
}
