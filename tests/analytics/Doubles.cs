namespace Tollaven.Tests;

/// <summary>A consent service that answers when the test says so.</summary>
sealed class SlowConsent : IConsentService, IConsentForm
{
    public ConsentStatus Status { get; set; } = ConsentStatus.Required;
    public bool PrivacyOptionsRequired => false;
    public bool CanRequestAds => Status != ConsentStatus.Required;
    public bool IsReachable { get; set; } = true;
    public List<(double At, Action<ConsentError?> Answer)> Requests { get; } = [];
    public Action<ConsentError?>? Dismiss { get; private set; }

    public void RequestUpdate(Action<ConsentError?> answered) => Requests.Add((Game.App.Real.Now, answered));
    public void LoadForm(Action<IConsentForm?, ConsentError?> loaded) => loaded(this, null);
    public void ShowPrivacyOptions(Action<ConsentError?> dismissed) => Show(dismissed);
    public void Show(Action<ConsentError?> dismissed) => Dismiss = dismissed;
    public void Dispose() { }
}

/// <summary>A partner whose sessions start when the test says so.</summary>
sealed class SlowPartner : IPartnerService
{
    public bool CollectionAllowed { get; set; }
    public IEventSink? Session => null;
    public List<(double At, Action<bool> Answer)> Starts { get; } = [];

    public void StartSession(IReadOnlyDictionary<string, object> metadata, Action<bool> started) =>
        Starts.Add((Game.App.Real.Now, started));
}

/// <summary>A partner whose session throws on every report.</summary>
sealed class FailingPartner : IPartnerService
{
    public bool CollectionAllowed { get; set; } = true;
    public IEventSink Session { get; } = new UnreliableSink(Services.Events) { Throws = true };

    public void StartSession(IReadOnlyDictionary<string, object> metadata, Action<bool> started) => started(true);
}

/// <summary>Passes reports on, unless the test makes it fail.</summary>
sealed class UnreliableSink(IEventSink sink) : IEventSink
{
    public bool IsReady { get; set; } = true;
    public bool Throws { get; set; }

    IEventSink Sink => Throws ? throw new IOException("Not now.") : sink;

    public void Send(string name, double value) => Sink.Send(name, value);
    public void Send(string name, IReadOnlyDictionary<string, object>? data) => Sink.Send(name, data);
    public void Set(string attribute, object? value) => Sink.Set(attribute, value);
}
