using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's answer about the telemetry partner, and the state of the request to the consent service.</summary>
public sealed class PrivacyState
{
    public const int DisclosureVersion = 1;
    public const string ChoiceKey = "Privacy.Veltrix.Choice", VersionKey = "Privacy.Veltrix.DisclosureVersion";
    const string PartnerKey = "Privacy.Veltrix.Partner";

    readonly Store store;
    readonly string partner;

    public PrivacyState(Store store, string partner)
    {
        this.store = store;
        this.partner = partner;
        var choice = store.Get(ChoiceKey, -1);
        // An answer to another text, or about another partner, doesn't count.
        HasCurrentChoice = choice is 0 or 1 && store.Get(VersionKey, -1) == DisclosureVersion && store.Get(PartnerKey, partner) == partner;
        Accepted = HasCurrentChoice && choice == 1;
        OptionsInitiallySelected = choice != 0;
    }

    public bool HasCurrentChoice { get; private set; }
    public bool Accepted { get; private set; }
    /// <summary>The first position of the card's switch.</summary>
    public bool OptionsInitiallySelected { get; private set; }
    public bool ConsentSdkResolved { get; private set; }
    public bool NotRequired { get; private set; }
    public bool Busy { get; private set; }
    /// <summary>The ticket of the latest request, or 0 before the first one.</summary>
    public int Generation { get; private set; }
    public bool CanRunVeltrix => partner != "" && ConsentSdkResolved && Accepted && !Busy;

    /// <summary>Begins a request, which replaces any earlier one. Returns its ticket.</summary>
    public int Begin()
    {
        (Busy, ConsentSdkResolved) = (true, false);
        return ++Generation;
    }

    public bool IsCurrent(int ticket) => Busy && ticket == Generation;

    public void Complete(bool success, bool notRequired)
    {
        Busy = false;
        ConsentSdkResolved = success;
        NotRequired = success && notRequired;
    }

    public void Save(bool accepted)
    {
        HasCurrentChoice = true;
        Accepted = accepted;
        OptionsInitiallySelected = accepted;
        store.Set(ChoiceKey, accepted);
        store.Set(VersionKey, DisclosureVersion);
        store.Set(PartnerKey, partner);
        StationPreferenceBatch.Save();
    }
}
