using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The coffee shop's stars: which may be bought next, what they cost and how the shop looks with them.</summary>
public sealed partial class CoffeeShopRenovation : Component
{
    public const string Id = CoffeeShopArea.Id, Brand = "RODIDIZU COFFEE", FirstUpgrade = "Room";
    public const int MaxStars = 3;
    const string OpenKey = "Counter", OpenToast = "Rodidizu Coffee is open!", StarsKey = "CoffeeShop.Stars";

    /// <summary>The room and the pavement before it.</summary>
    static readonly Box area = Box.Around(new(0, 2, -5), new(9, 5, 20));
    static CoffeeShopRenovation? active;

    readonly Node[][] looks;
    readonly int[] stars = new int[stations.Length];
    CoffeeShopUpgradeShow show = null!;

    /// <param name="looks">For each station, how it looks with no star and with one, two and three.</param>
    public CoffeeShopRenovation(Node[][] looks)
    {
        this.looks = looks;
        active = this;
    }

    /// <summary>Known while the station is still being built, to those who build on it.</summary>
    public static CoffeeShopRenovation? Active => active.Alive();

    /// <summary>The looks were switched.</summary>
    public Signal Changed { get; } = new();
    public Signal<int> LevelUp { get; } = new();

    public int Stars => stars.Sum();
    public string StarDigits => string.Concat(stars);
    /// <summary>Rises when every station has one more star.</summary>
    public int Level => 1 + stars.Min();
    public bool Complete => Level > MaxStars;
    public int DoneThisLevel => stations.Length - stars.AsSpan().Count(Level - 1);
    public bool FirstUpgradeDone => StarsOf(FirstUpgrade) > 0;
    public int FirstUpgradePrice => PriceOf(0);
    public bool CafeOpen => FirstUpgradeDone && StarsOf(OpenKey) > 0;
    public bool Busy => show.Playing;

    /// <summary>The first station that is available, or -1.</summary>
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

    public bool Contains(Vector3 point) => area.Holds(Node.ToLocal(point).Flat(area.Centre.Y));

    protected override void Created()
    {
        show = Get<CoffeeShopUpgradeShow>()!;
        Read(App.Store.Get(StarsKey, ""));
        LoadRent();
        Apply();
    }

    /// <summary>The star is paid and saved before anything is shown.</summary>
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
        using (StationPreferenceBatch.Begin())
        {
            The.Cash.IncreaseCurrencyAndSave(-price, "coffee shop", position: Node.WorldPosition, showUI: false, showInDayStatistics: true);
            Write(() => stars[station]++);
        }
        Vibrations.Light();
        SoundManager.PlayEffect(Sounds.purchase);

        var levelUp = Level > before;
        Deeds.Tell(new CoffeeShopUpgraded(key, Level, levelUp));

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

    /// <summary>Gives the stations their stars at once and for nothing: a digit for each.</summary>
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

    // What the box has earned so far stays as earned at the old rate.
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
