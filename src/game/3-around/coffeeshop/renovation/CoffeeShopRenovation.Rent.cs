using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// The rent box fills by the wall clock, also while the game is closed.
public sealed partial class CoffeeShopRenovation
{
    public const int RentFillHours = 4, RentFillSeconds = 3600 * RentFillHours, RentPerStar = 25;
    const int BareRentCap = 350;
    const double RentCheck = 0.5;
    const string RentKey = "CoffeeShop.Rent", RentSinceKey = "CoffeeShop.RentSince";

    readonly Throttle rentChecks = new(RentCheck);
    float rentBase;
    DateTime rentSince;
    int rentShown = -1;

    /// <summary>There is another whole amount in the box.</summary>
    public Signal RentChanged { get; } = new();

    public int RentCap => BareRentCap + RentPerStar * Stars;
    public int RentCapAfterStar => RentCap + RentPerStar;
    public int Rent => Whole(RentAt(App.Calendar.Utc));
    public bool RentFull => CafeOpen && Rent >= RentCap;
    /// <summary>-1 while the café is not open.</summary>
    public float RentSecondsToFull => CafeOpen ? (RentCap - RentAt(App.Calendar.Utc)) * RentFillSeconds / RentCap : -1;

    /// <summary>A clock that was set back never drains the box.</summary>
    public float RentAt(DateTime now) => CafeOpen
        ? (float)Math.Min(RentCap, rentBase + Math.Max(0, (now - rentSince).TotalSeconds) * RentCap / RentFillSeconds)
        : 0;

    /// <summary>Pays the rent out at the shop's own sign. False when there is none.</summary>
    public bool CollectRent(Vector3 at)
    {
        if (PayRent(1, Id + " rent", at) == 0)
            return false;
        Vibrations.Light();
        SoundManager.PlayEffect(Sounds.getMoney);
        return true;
    }

    /// <summary>Empties the box into the player's cash, so many times over, in one write. Tells what was in it.</summary>
    public int PayRent(int times, string source, Vector3 at = default, Element? origin = null)
    {
        using var batch = StationPreferenceBatch.Begin();
        var amount = TakeRent();
        if (amount > 0)
            The.Cash.IncreaseCurrencyAndSave(times * amount, source, origin, position: at, showInDayStatistics: true);
        return amount;
    }

    /// <summary>Less than a dollar stays in the box.</summary>
    int TakeRent()
    {
        var now = App.Calendar.Utc;
        var held = RentAt(now);
        var whole = Whole(held);
        if (whole < 1)
            return 0;
        SetRent(held - whole, now);
        Deeds.Tell(new RentTaken());
        rentShown = 0;
        RentChanged.Raise();
        return whole;
    }

    void SetRent(float held, DateTime now)
    {
        (rentBase, rentSince) = (MathF.Max(held, 0), now);
        App.Store.Set(RentKey, rentBase);
        App.Store.SetInstant(RentSinceKey, now);
    }

    void LoadRent()
    {
        var now = App.Calendar.Utc;
        (rentBase, rentSince) = (App.Store.Get(RentKey, 0f, 0, RentCap), App.Store.GetInstant(RentSinceKey));
        if (rentSince.Ticks < 1 || rentSince > now)
            App.Store.SetInstant(RentSinceKey, rentSince = now);
    }

    protected override void Update()
    {
        if (!rentChecks.Allows(App.Real))
            return;
        if (App.Calendar.Utc is var now && (rentSince - now).TotalSeconds > RentFillSeconds)
            SetRent(rentBase, now); // the clock was wrong, and the box would wait for that day
        if (Rent == rentShown)
            return;
        rentShown = Rent;
        RentChanged.Raise();
    }

    static int Whole(float amount) => (int)(amount + 0.0001);
}
