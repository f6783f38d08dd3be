namespace Tollaven;

/// <summary>
/// Reports to the telemetry partner, under the partner's own names. Nothing is sent unless the player has agreed and a session runs.
/// </summary>
public static partial class VeltrixTracking
{
    /// <summary>
    /// What was reported in one session, so that nothing is reported twice. Each session starts with an empty one. So the end of something
    /// is only reported in the session in which its beginning was reported.
    /// </summary>
    sealed class Reported(IEventSink? session)
    {
        public readonly IEventSink? session = session;
        public readonly Dictionary<string, object> attributes = [];
        public readonly HashSet<(string Progression, bool Started)> steps = [];
        public readonly HashSet<(string Type, string Trigger)> buttonsShown = [];
        public readonly Dictionary<string, bool> offers = []; // by placement, and whether the player accepted
        /// <summary>Popups, hints and so on that are still open, with the time when they opened and the data that was reported.</summary>
        public readonly Dictionary<(string What, string Id), (double Since, Dictionary<string, object> Data)> open = [];
    }

    static Reported reported = new(null);
    static bool failureLogged;

    public static IEventSink? Session => Services.Partner.CollectionAllowed ? Services.Partner.Session : null;
    public static bool Active => Session != null;

    static Reported Current => reported.session == Session ? reported : reported = new(Session);

    public static void Reset()
    {
        reported = new(null);
        failureLogged = false;
        score = default;
    }

    /// <summary>Builds event data from alternating keys and values. Pairs without a value are left out.</summary>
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

    public static void Event(string name, Dictionary<string, object>? data = null) => Send(session => session.Send(name, data));

    static void Tell(string name, params ReadOnlySpan<object?> pairs)
    {
        if (Active)
            Event(name, Data(pairs));
    }

    /// <summary>Reports an opportunity to earn money, and whether it earned any ("converted").</summary>
    static void Outcome(string name, bool converted, params ReadOnlySpan<object?> pairs) =>
        Tell(name, ["outcome", converted ? "converted" : "unconverted", .. pairs]);

    /// <summary>Sets an attribute of the player. May be called in every frame: only changes are sent.</summary>
    public static void Set<T>(string key, T value)
    {
        var sent = Current.attributes;
        if (value is null || sent.GetValueOrDefault(key) is T old && EqualityComparer<T>.Default.Equals(old, value))
            return;
        SendAttribute(key, sent[key] = value);
    }

    public static void Remove(string key)
    {
        if (Current.attributes.Remove(key))
            SendAttribute(key, null);
    }

    static void SendAttribute(string key, object? value) => Send(session => session.Set(key, value));

    static void Send(Action<IEventSink> report)
    {
        if (Session is not { } session || Services.Try(() => report(session), out var problem) || failureLogged)
            return;
        failureLogged = true;
        Game.Log.Warning("[Veltrix] Tracking skipped an event: " + problem.GetType().Name);
    }

    /// <summary>Reports that something opened, and keeps the data for <see cref="Follow"/> and <see cref="Close"/>.</summary>
    static void Open(string what, string id, string how, params ReadOnlySpan<object?> pairs)
    {
        var data = Data(pairs);
        Current.open[(what, id)] = (Game.App.Real.Now, data);
        Event($"{what}_{how}", data);
    }

    static bool IsOpen(string what, string id) => Current.open.ContainsKey((what, id));

    /// <summary>Reports what happened to something, if it is open.</summary>
    static void Follow(string what, string id, string how)
    {
        if (Current.open.TryGetValue((what, id), out var opened))
            Event($"{what}_{how}", opened.Data);
    }

    static void Close(string what, string id, string how)
    {
        Follow(what, id, how);
        Current.open.Remove((what, id));
    }

    /// <summary>Reports a beginning. Returns the session, which <see cref="End"/> needs.</summary>
    public static IEventSink? Begin(string name, Dictionary<string, object>? data = null)
    {
        Event(name, data);
        return Session;
    }

    /// <summary>Reports an end, unless a new session has started since the beginning.</summary>
    public static void End(IEventSink? session, string name, Dictionary<string, object>? data = null)
    {
        if (session == Session)
            Event(name, data);
    }
}
