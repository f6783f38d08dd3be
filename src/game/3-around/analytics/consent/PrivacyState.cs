using Tollaven.Engine;

namespace Tollaven;

/// <summary>What the player has answered about the partner, and how far the consent service has come.</summary>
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
        // A yes to another text, or to somebody else, is no answer.
        HasCurrentChoice = choice is 0 or 1 && store.Get(VersionKey, -1) == DisclosureVersion && store.Get(PartnerKey, partner) == partner;
        Accepted = HasCurrentChoice && choice == 1;
        OptionsInitiallySelected = choice != 0;
    }

    public bool HasCurrentChoice { get; private set; }
    public bool Accepted { get; private set; }
    /// <summary>Where the card's switch starts.</summary>
    public bool OptionsInitiallySelected { get; private set; }
    public bool ConsentSdkResolved { get; private set; }
    public bool NotRequired { get; private set; }
    public bool Busy { get; private set; }
    /// <summary>The ticket of the latest request; 0 before the first.</summary>
    public int Generation { get; private set; }
    public bool CanRunVeltrix => partner != "" && ConsentSdkResolved && Accepted && !Busy;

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
