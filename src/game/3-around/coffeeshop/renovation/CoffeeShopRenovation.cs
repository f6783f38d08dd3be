using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The renovation of the coffee shop. It knows which stars the player has, which come next and what they cost.</summary>
public sealed partial class CoffeeShopRenovation : Component
{
    public const string Id = CoffeeShopArea.Id, Brand = "RODIDIZU COFFEE", FirstUpgrade = "Room";
    public const int MaxStars = 3;
    const string OpenKey = "Counter", OpenToast = "Rodidizu Coffee is open!", StarsKey = "CoffeeShop.Stars";

    /// <summary>The room and the pavement in front of it, relative to the shop.</summary>
    static readonly Box area = Box.Around(new(0, 2, -5), new(9, 5, 20));
    static CoffeeShopRenovation? active;

    readonly Node[][] looks;
    readonly int[] stars = new int[stations.Length];
    CoffeeShopUpgradeShow show = null!;

    /// <param name="looks">The four models of each station: without a star, and with one, two and three.</param>
    public CoffeeShopRenovation(Node[][] looks)
    {
        this.looks = looks;
        active = this;
    }

    /// <summary>Set as soon as the constructor has run, because other code needs it while the station is still being built.</summary>
    public static CoffeeShopRenovation? Active => active.Alive();

    /// <summary>Raised when the models have been switched.</summary>
    public Signal Changed { get; } = new();
    public Signal<int> LevelUp { get; } = new();

    public int Stars => stars.Sum();
    public string StarDigits => string.Concat(stars);
    /// <summary>Starts at 1 and rises each time all stations have one more star.</summary>
    public int Level => 1 + stars.Min();
    public bool Complete => Level > MaxStars;
    public int DoneThisLevel => stations.Length - stars.AsSpan().Count(Level - 1);
    public bool FirstUpgradeDone => StarsOf(FirstUpgrade) > 0;
    public int FirstUpgradePrice => PriceOf(0);
    public bool CafeOpen => FirstUpgradeDone && StarsOf(OpenKey) > 0;
    public bool Busy => show.Playing;

    /// <summary>Index of the first station that can get a star now, or -1.</summary>
    public int Next
    {
        get
        {
            for (var i = 0; i < stations.Length; i++)
            {
                if (Available(i))
                    return i;
            }
            return -1;
        }
    }

    public static Picture Art(string name) => Game.App.Assets.Picture("coffeeshop/" + name);

    public int StarsOf(int station) => stars[station];

    int StarsOf(string key)
    {
        for (var i = 0; i < stations.Length; i++)
        {
            if (stations[i].key == key)
                return stars[i];
        }
        return 0;
    }

    public bool Available(int station) => (uint)station < stations.Length && !Complete && stars[station] == Level - 1 &&
        (FirstUpgradeDone || stations[station].key == FirstUpgrade);

    public int PriceOf(int station) => (uint)station < stations.Length && stars[station] < MaxStars
        ? stations[station].prices[stars[station]]
        : 0;

    public bool Contains(Vector3 point) => area.Contains(Node.ToLocal(point).Flat(area.Centre.Y));

    protected override void Created()
    {
        show = Get<CoffeeShopUpgradeShow>()!;
        Read(App.Store.Get(StarsKey, ""));
        LoadRent();
        Apply();
    }

    /// <summary>Buys the next star of a station. It is paid for and saved before the cut-scene starts.</summary>
    public bool Buy(int station)
    {
        if (!Available(station) || Busy)
            return false;
        var price = PriceOf(station);
        if (!The.Cash.CanPay(price))
        {
            The.Orders.orderComputerUI.OfferMoneyPacks("upgrade_" + Id, price);
            return false;
        }

        var key = stations[station].key;
        var before = Level;
        var had = stars[station];
        bool levelUp;
        using (StationPreferenceBatch.Begin())
        {
            The.Cash.IncreaseCurrencyAndSave(-price, "coffee shop", position: Node.WorldPosition, showUI: false, showInDayStatistics: true);
            Write(() => stars[station]++);
            levelUp = Level > before;
            Deeds.Tell(new CoffeeShopUpgraded(key, Level, levelUp));
        }
        Vibrations.Light();
        SoundManager.PlayEffect(Sounds.purchase);

        show.Play(stations[station], looks[station][had], looks[station][had + 1], () =>
        {
            Apply();
            if (key == OpenKey && had == 0)
                The.Toasts.OpenNotification(OpenToast, 3, NotificationKind.Success);
            if (levelUp)
                LevelUp.Raise(Level);
        });
        return true;
    }

    /// <summary>Sets the stars of all stations at once and for free.</summary>
    /// <param name="digits">The number of stars, one digit per station.</param>
    public void Renovate(string digits)
    {
        Write(() => Read(digits));
        Apply();
    }

    void Read(string digits)
    {
        for (var i = 0; i < stars.Length; i++)
            stars[i] = i < digits.Length ? Math.Clamp(digits[i] - '0', 0, MaxStars) : 0;
    }

    // Stars change how fast the rent box fills. So the rent up to now is calculated first, at the old rate.
    void Write(Action changeStars)
    {
        var now = App.Calendar.Utc;
        var held = RentAt(now);
        changeStars();
        SetRent(held, now);
        App.Store.Set(StarsKey, StarDigits);
        StationPreferenceBatch.Save();
    }

    void Apply()
    {
        for (var i = 0; i < stars.Length; i++)
        {
            for (var level = 0; level <= MaxStars; level++)
                looks[i][level].Active = level == stars[i];
        }
        Changed.Raise();
    }
}
