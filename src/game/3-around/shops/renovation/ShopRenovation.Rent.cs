using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

// The rent box fills in real time, even while the game is closed.
public sealed partial class ShopRenovation
{
    public const int RentFillHours = 4, RentFillSeconds = 3600 * RentFillHours;
    const double RentCheck = 0.5;
    const string RentKey = "Rent", RentSinceKey = "RentSince";

    readonly Throttle rentChecks = new(RentCheck);
    float rentBase;
    DateTime rentSince;
    int rentShown = -1;

    /// <summary>Raised when the whole dollars in the box have changed.</summary>
    public Signal RentChanged { get; } = new();

    public int RentCap => shop.BareRentCap + shop.RentPerStar * Stars;
    public int RentCapAfterStar => RentCap + shop.RentPerStar;
    public int Rent => Whole(RentAt(App.Calendar.Utc));
    public bool RentFull => IsOpen && Rent >= RentCap;
    /// <summary>-1 if the shop isn't open yet.</summary>
    public float RentSecondsToFull => IsOpen ? (RentCap - RentAt(App.Calendar.Utc)) * RentFillSeconds / RentCap : -1;

    /// <summary>-1 if no shop is open yet.</summary>
    public static float SecondsUntilAllRentBoxesFull => All.Select(each => each.RentSecondsToFull).DefaultIfEmpty(-1).Max();

    /// <summary>The content of the box at this time. Setting the computer's clock back never takes away rent that was saved.</summary>
    public float RentAt(DateTime now) => IsOpen
        ? (float)Math.Min(RentCap, rentBase + Math.Max(0, (now - rentSince).TotalSeconds) * RentCap / RentFillSeconds)
        : 0;

    /// <summary>Pays out the rent at the shop's sign. Returns false if the box is empty.</summary>
    public bool CollectRent(Vector3 at)
    {
        if (PayRent([this], 1, shop.Id + " rent", at) == 0)
            return false;
        Vibrations.Light();
        SoundManager.PlayEffect(Sounds.getMoney);
        return true;
    }

    /// <summary>
    /// Empties the boxes of these shops and adds the rent to the player's cash, in a single write. Returns what was in the boxes.
    /// </summary>
    /// <param name="times">How many times the rent is paid: 2 after an advert.</param>
    public static int PayRent(IReadOnlyList<ShopRenovation> shops, int times, string source, Vector3 at = default, Element? origin = null)
    {
        using var batch = StationPreferenceBatch.Begin();
        var amount = shops.Sum(each => each.TakeRent());
        if (amount > 0)
            The.Cash.IncreaseCurrencyAndSave(times * amount, source, origin, position: at, showInDayStatistics: true);
        return amount;
    }

    /// <summary>Takes the whole dollars out of the box. The cents stay in it.</summary>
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
        App.Store.Set(Key(RentKey), rentBase);
        App.Store.SetInstant(Key(RentSinceKey), now);
    }

    void LoadRent()
    {
        var now = App.Calendar.Utc;
        (rentBase, rentSince) = (App.Store.Get(Key(RentKey), 0f, 0, RentCap), App.Store.GetInstant(Key(RentSinceKey)));
        if (rentSince.Ticks < 1 || rentSince > now)
            App.Store.SetInstant(Key(RentSinceKey), rentSince = now);
    }

    protected override void Update()
    {
        if (!rentChecks.Allows(App.Real))
            return;
        // The computer's clock must have been wrong when the rent was last saved. The box wouldn't fill again until that date.
        if (App.Calendar.Utc is var now && (rentSince - now).TotalSeconds > RentFillSeconds)
            SetRent(rentBase, now);
        if (Rent == rentShown)
            return;
        rentShown = Rent;
        RentChanged.Raise();
    }

    static int Whole(float amount) => (int)(amount + 0.0001);
}
