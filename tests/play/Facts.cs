using System.Globalization;

namespace Tollaven.Play;

/// <summary>Values of the running game that a script can print or expect by name.</summary>
public static class Facts
{
    /// <summary>Includes the values of the debug panel.</summary>
    public static readonly Fact[] All =
    [
        .. typeof(IFacts).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IFacts)))
            .SelectMany(type => ((IFacts)Activator.CreateInstance(type)!).All),
        .. Startup.DebugOptions.Where(option => option.Value != null)
            .Select(option => new Fact(option.Name, _ => option.Value!()) { IsEarly = true }),
    ];

    public static IEnumerable<string> Names => All.Select(fact => fact.Name).Order();

    /// <summary>Returns the value as text. Before the station opens, most values are empty.</summary>
    public static string Read(Visitor visitor, string name)
    {
        var fact = Array.Find(All, fact => fact.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) ?? throw Sight.Unknown(name, Names);
        return fact.IsEarly || StationOpening.StationReady ? Convert.ToString(fact.Read(visitor), CultureInfo.InvariantCulture) ?? "" : "";
    }

    /// <summary>
    /// Checks a condition: "cash &gt;= 40", "text DAY 2", "toast Not enough cash", "window settings", "target Register", or the name of a
    /// fact that has to be neither false, empty nor 0.
    /// </summary>
    public static bool Holds(Visitor visitor, string condition)
    {
        var words = condition.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries);
        if (words is [var name, "=" or "!=" or "<" or "<=" or ">" or ">=", var wanted])
            return Compare(Read(visitor, name), words[1], wanted.Trim('"'));
        var (kind, rest) = condition.Split(' ', 2) is [var first, var second]
            ? (first.ToLowerInvariant(), second.Trim().Trim('"'))
            : (condition, "");
        return kind switch
        {
            "text" => visitor.Texts().Any(text => text.Contains(rest, StringComparison.OrdinalIgnoreCase)),
            "toast" or "owned" when rest != "" => Read(visitor, kind).Contains(rest, StringComparison.OrdinalIgnoreCase),
            "window" when rest != "" => OnboardingModalScope.OpenViews.Contains(rest),
            _ when rest != "" => Sight.Same(Read(visitor, kind), rest),
            _ => Read(visitor, kind) is not ("False" or "" or "0"),
        };
    }

    static bool Compare(string found, string how, string wanted)
    {
        var order = double.TryParse(found, CultureInfo.InvariantCulture, out var a)
            && double.TryParse(wanted, CultureInfo.InvariantCulture, out var b)
            ? Math.Abs(a - b) < 1e-4 ? 0 : a.CompareTo(b)
            : string.Compare(found, wanted, StringComparison.OrdinalIgnoreCase);
        return how switch
        {
            "=" => order == 0,
            "!=" => order != 0,
            "<" => order < 0,
            "<=" => order <= 0,
            ">" => order > 0,
            _ => order >= 0,
        };
    }
}
