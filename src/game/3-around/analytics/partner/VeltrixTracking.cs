namespace Tollaven;

/// <summary>
/// The one door to the telemetry partner, in his words. Without the player's yes and a session nothing passes it. What opens is closed
/// once and in the same session, and nothing is told twice.
/// </summary>
public static partial class VeltrixTracking
{
    /// <summary>What one session has been told. The next begins with nothing.</summary>
    sealed class Told(IEventSink session)
    {
        public readonly IEventSink session = session;
        public readonly Dictionary<string, object> attributes = [];
        public readonly HashSet<(string Name, bool Started)> steps = [];
        public readonly Dictionary<string, string?> popups = []; // type and trigger
        public readonly Dictionary<string, double> cutscenes = []; // and when they began
        public readonly Dictionary<string, (bool Popup, bool Accepted)> offers = [];
        public readonly HashSet<(string Type, string Trigger)> buttonsShown = [];
        public readonly HashSet<string> hints = [], purchaseViews = [];
        public string? fullscreenAd;
        public bool banner;
    }

    static Told? told;
    static bool failureLogged;

    public static IEventSink? Session => Services.Partner.CollectionAllowed ? Services.Partner.Session : null;
    public static bool Active => Session != null;

    static Told? Current => told = Session is not { } session ? null : told?.session == session ? told : new(session);

    public static void Reset()
    {
        told = null;
        failureLogged = false;
        score = null;
    }

    /// <summary>Keys and values in turn. What has no value is left out.</summary>
    public static Dictionary<string, object> Data(params ReadOnlySpan<object?> pairs)
    {
        var data = new Dictionary<string, object>();
        for (var i = 0; i + 1 < pairs.Length; i += 2)
        {
            if (pairs[i + 1] is { } value)
                data[(string)pairs[i]!] = value;
        }
        return data;
    }

    public static void Event(string name, Dictionary<string, object>? data = null)
    {
        try
        {
            Session?.Send(name, data);
        }
        catch (Exception problem)
        {
            Fail(problem);
        }
    }

    static void Tell(string name, params ReadOnlySpan<object?> pairs)
    {
        if (Active)
            Event(name, Data(pairs));
    }

    /// <summary>Something that could have earned money did so, or did not.</summary>
    static void Outcome(string name, bool converted, params ReadOnlySpan<object?> pairs) =>
        Tell(name, ["outcome", converted ? "converted" : "unconverted", .. pairs]);

    /// <summary>Something is so from now on.</summary>
    public static void Set<T>(string key, T value)
    {
        if (Current?.attributes is not { } sent || value is null ||
            sent.GetValueOrDefault(key) is T old && EqualityComparer<T>.Default.Equals(old, value))
            return;
        SendAttribute(key, sent[key] = value);
    }

    public static void Remove(string key)
    {
        if (Current?.attributes.Remove(key) == true)
            SendAttribute(key, null);
    }

    static void SendAttribute(string key, object? value)
    {
        try
        {
            Session?.Set(key, value);
        }
        catch (Exception problem)
        {
            Fail(problem);
        }
    }

    static void Fail(Exception problem)
    {
        if (!failureLogged)
            Game.Log.Warning("[Veltrix] Tracking skipped an event: " + problem.GetType().Name);
        failureLogged = true;
    }

    /// <summary>Something begins that End will finish, unless the session is over by then.</summary>
    public static object? Begin(string name, Dictionary<string, object>? data = null)
    {
        Event(name, data);
        return Session;
    }

    public static void End(object? session, string name, Dictionary<string, object>? data = null)
    {
        if (session == Session)
            Event(name, data);
    }
}
