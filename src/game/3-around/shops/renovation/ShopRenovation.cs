using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The renovation of a rented shop. It knows which stars the player has, which come next and what they cost.</summary>
public sealed partial class ShopRenovation(RentedShop shop) : Component
{
    const int First = 0, Opens = 1; // stations
    const string StarsKey = "Stars";

    /// <summary>The room and the pavement in front of it, relative to the shop.</summary>
    static readonly Box area = Box.Around(new(0, 2, -5), new(9, 5, 20));

    int[] stars = SavedStars(shop);
    ShopLooks looks = null!;
    ShopUpgradeShow show = null!;

    /// <summary>All shops, whether the player owns them or not.</summary>
    public static List<ShopRenovation> All => ActiveSet<ShopRenovation>.Snapshot([]);
    /// <summary>True while the player watches an upgrade in any shop.</summary>
    public static bool AnyBusy => ActiveSet<ShopRenovation>.First(static each => each.Busy) != null;
    public static ShopRenovation? Find(string id) => ActiveSet<ShopRenovation>.First(each => each.Shop.Id == id);

    public RentedShop Shop => shop;
    /// <summary>Raised when the models have been switched.</summary>
    public Signal Changed { get; } = new();
    public Signal<int> LevelUp { get; } = new();

    public int Stars => stars.Sum();
    public string StarDigits => string.Concat(stars);
    /// <summary>Starts at 1 and rises each time all stations have one more star.</summary>
    public int Level => 1 + stars.Min();
    public bool Complete => Level > RentedShop.MaxStars;
    public int DoneThisLevel => stars.Length - stars.AsSpan().Count(Level - 1);
    public bool FirstUpgradeDone => stars[First] > 0;
    public int FirstUpgradePrice => PriceOf(First);
    public bool IsOwned => StationExpansions.IsOwned(shop.Id);
    public bool IsOpen => IsOwned && FirstUpgradeDone && stars[Opens] > 0;
    public bool Busy => show.Playing;
    /// <summary>The card on the screen inside the shop. Null until the player owns the shop.</summary>
    public ShopUpgradeCard? Card { get; set; }
    /// <summary>The place in front of the door.</summary>
    public Vector3 Gate => Node.Part("Gate").WorldPosition;

    /// <summary>Index of the first station that can get a star now, or -1.</summary>
    public int Next
    {
        get
        {
            for (var i = 0; i < stars.Length; i++)
            {
                if (Available(i))
                    return i;
            }
            return -1;
        }
    }

    public int StarsOf(int station) => stars[station];

    public bool Available(int station) => (uint)station < stars.Length && !Complete && stars[station] == Level - 1 &&
        (FirstUpgradeDone || station == First);

    public int PriceOf(int station) => (uint)station < stars.Length && stars[station] < RentedShop.MaxStars
        ? shop.Stations[station].Prices[stars[station]]
        : 0;

    public bool Contains(Vector3 point) => area.Contains(Node.ToLocal(point).Flat(area.Centre.Y));

    protected override void Created()
    {
        looks = Get<ShopLooks>()!;
        show = Get<ShopUpgradeShow>()!;
        LoadRent();
        Apply();
    }

    string Key(string name) => shop.SavedAs + name;

    /// <summary>Buys the next star of a station. It is paid for and saved before the cut-scene starts.</summary>
    public bool Buy(int station)
    {
        if (!Available(station) || Busy)
            return false;
        var price = PriceOf(station);
        if (!The.Cash.CanPay(price))
        {
            The.Orders.orderComputerUI.OfferMoneyPacks("upgrade_" + shop.Id, price);
            return false;
        }

        var before = Level;
        var had = stars[station];
        bool levelUp;
        using (StationPreferenceBatch.Begin())
        {
            // Reports use this name for the upgrades of all shops.
            The.Cash.IncreaseCurrencyAndSave(-price, "coffee shop", position: Node.WorldPosition, showUI: false, showInDayStatistics: true);
            Write(() => stars[station]++);
            levelUp = Level > before;
            Deeds.Tell(new ShopUpgraded(shop.Id, shop.Stations[station].Key, Level, levelUp));
        }
        Vibrations.Light();
        SoundManager.PlayEffect(Sounds.purchase);

        show.Play(station, had, () =>
        {
            Apply();
            if (station == Opens && had == 0)
                The.Toasts.OpenNotification(shop.OpenToast, 3, NotificationKind.Success);
            if (levelUp)
                LevelUp.Raise(Level);
        });
        return true;
    }

    /// <summary>Sets the stars of all stations at once and for free.</summary>
    /// <param name="digits">The number of stars, one digit per station.</param>
    public void Renovate(string digits)
    {
        Write(() => stars = Read(digits));
        Apply();
    }

    /// <summary>The number of stars of each station in the saved game.</summary>
    public static int[] SavedStars(RentedShop shop) => Read(Game.Store.Get(shop.SavedAs + StarsKey, ""));

    static int[] Read(string digits) => [.. Enumerable.Range(0, RentedShop.StationCount)
        .Select(i => i < digits.Length ? Math.Clamp(digits[i] - '0', 0, RentedShop.MaxStars) : 0)];

    // Stars change how fast the rent box fills. So the rent up to now is calculated first, at the old rate.
    void Write(Action changeStars)
    {
        var now = App.Calendar.Utc;
        var held = RentAt(now);
        changeStars();
        SetRent(held, now);
        App.Store.Set(Key(StarsKey), StarDigits);
        StationPreferenceBatch.Save();
    }

    void Apply()
    {
        looks.Show(stars);
        Changed.Raise();
    }
}
