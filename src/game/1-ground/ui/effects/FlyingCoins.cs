using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Coins, notes or stars that burst out somewhere on the screen and fly to a wallet.</summary>
public class FlyingCoins : Component
{
    public const int Capacity = 64;

    const float FullWidth = 1600; // all sizes, speeds and distances are for a screen of this width

    /// <summary>Where coins come from if no origin is given. All origins are shares of the screen, from its top left corner.</summary>
    public static readonly Vector2 Middle = new(0.5f, 0.57f);

    static readonly Finish flashFinish = new(100, new Coat(50, "#FFB83B") { Softness = 50 });

    readonly Picture picture;
    readonly FlyingCoin[] coins;
    readonly Panel flash;
    readonly Chance chance = Game.App.Random("effects");
    FlyingCoin.Style style;
    Element? target;
    Action<int, int>? arrival;
    float collectionAge;
    int arrivedCount, collectionCount;

    protected FlyingCoins(Canvas layer, Picture picture, int capacity)
    {
        Layer = layer;
        this.picture = picture;
        flash = layer.Add(new Panel(flashFinish, "RewardFlash") { Active = false, Size = new(200), Pivot = new(0.5f) });
        coins = new FlyingCoin[Math.Clamp(capacity, 1, Capacity)];
        for (var i = 0; i < coins.Length; i++)
            coins[i] = new(layer);
        // Above all streaks, so that coins and streaks are each drawn in one go.
        foreach (var coin in coins)
            layer.Add(coin.View);
    }

    /// <summary>Makes the effect on a separate canvas above all windows.</summary>
    public static FlyingCoins Make(Node owner, string name, Picture picture, int capacity = Capacity)
    {
        var layer = owner.Add(NewLayer(name, CanvasLevels.FlyingCoins));
        return layer.Add(new FlyingCoins(layer, picture, capacity));
    }

    protected static Canvas NewLayer(string name, int level) => new(name) { Level = level, Hit = Hit.BranchThrough };

    public Canvas Layer { get; }
    public bool IsCollecting => target != null;
    float Unit => UnitOf(Layer);

    internal static float UnitOf(Element layer) => MathF.Max(layer.Bounds.Width / FullWidth, 0.1f);

    /// <summary>Throws this many coins into the air, or fewer if not enough are left.</summary>
    public void Burst(Vector2 origin, int count)
    {
        (target, arrival) = (null, null);
        style = new(FlightDuration: 0.82f, DepartureSpread: 0.72f);
        Flash(origin);
        foreach (var coin in coins)
        {
            if (!coin.IsInAir && count-- > 0)
                Throw(coin, origin, new(chance.Between(-650, 650), -chance.Between(430, 950)));
        }
    }

    /// <summary>Throws up a small fan of coins.</summary>
    public void BurstCurrency(Vector2 origin, int count)
    {
        Clear();
        style = new(FlightDuration: 0.58f, DepartureSpread: 0.22f);
        Flash(origin);
        count = Math.Min(count, coins.Length);
        for (var i = 0; i < count; i++)
        {
            var velocity = new Vector2((i - (count - 1) / 2f) * 48, -180 - 35 * (i % 3));
            Launch(coins[i], picture, origin, velocity, 44 + 4 * (i % 3), (i - count / 2f) * 9, spinShare: 0.3f);
        }
    }

    /// <summary>Throws five coins and two notes out of a case of money.</summary>
    public void BurstRestaurantCash(Vector2 origin, Picture restaurantCoin, Picture banknote)
    {
        Clear();
        style = new(FlightDuration: 0.5f, DepartureSpread: 0.24f, Tumbles: true);
        Flash(origin);
        for (var i = 0; i < Math.Min(7, coins.Length); i++)
        {
            var (piece, size) = i < 5 ? (restaurantCoin, 54) : (banknote, 65);
            Launch(coins[i], piece, origin, new((i - 3) * 75, -390 - 65 * (i % 3)), size, (i - 3) * 17);
        }
    }

    void Flash(Vector2 origin)
    {
        if (Layer.Bounds.Width == 0)
            App.Interface.LayoutNow(); // the layer was only made in this frame
        (flash.Active, flash.Position) = (true, new(origin * Layer.Bounds.Size, 0));
        flash.Tween("flash", 0.6, age => (flash.Zoom, flash.Opacity) = ((90 + 340 * age) * Unit / flash.Width, 0.7f * (1 - age)))
            .Ease(Ease.Linear).Then(() => flash.Active = false);
        flash.Opacity = 0;
    }

    void Throw(FlyingCoin coin, Vector2 origin, Vector2 velocity) =>
        Launch(coin, picture, origin, velocity, chance.Between(56, 88), chance.Between(-180, 180));

    void Launch(FlyingCoin coin, Picture picture, Vector2 origin, Vector2 velocity, float size, float angle, float spinShare = 1)
    {
        coin.Lifetime = chance.Between(1.6f, 2.3f);
        var spin = chance.Between(170, 400) * spinShare * (chance.Happens(0.5f) ? 1 : -1);
        coin.Launch(picture, origin * Layer.Bounds.Size, velocity * Unit, size * Unit, angle, spin);
    }

    /// <summary>Drops one more coin from above the screen, if one is left.</summary>
    protected void Rain()
    {
        if (Array.Find(coins, static coin => !coin.IsInAir) is not { } coin)
            return;
        Throw(coin, new(chance.Between(0.02f, 0.98f), -0.1f), new(chance.Between(-100, 100), chance.Between(100, 250)));
        coin.Lifetime = 2.4f;
    }

    /// <summary>Sends all coins in the air to an element. If there are none, some burst out first.</summary>
    /// <param name="onArrival">Called for each coin that lands, with the number of landed coins and the number of all coins.</param>
    /// <param name="gatherAtOrigin">The coins come together at the origin before they leave.</param>
    public void Collect(Element? target, Action<int, int>? onArrival, Vector2? origin = null, bool gatherAtOrigin = false)
    {
        if (target == null)
        {
            Clear();
            return;
        }
        var start = origin ?? Middle;
        if (!coins.Any(static coin => coin.IsInAir))
            Burst(start, 28);
        collectionCount = coins.Count(static coin => coin.IsInAir);
        (this.target, arrival, collectionAge, arrivedCount) = (target, onArrival, 0, 0);
        var next = 0;
        foreach (var coin in coins)
        {
            if (!coin.IsInAir)
                continue;
            var delay = style.DepartureSpread * next++ / Math.Max(collectionCount - 1, 1);
            if (gatherAtOrigin)
                coin.GatherAt(start * Layer.Bounds.Size + new Vector2(chance.Between(-48, 48), chance.Between(-30, 24)) * Unit, delay);
            else
                coin.Depart(delay);
        }
    }

    public virtual void Clear()
    {
        (target, arrival) = (null, null);
        flash.Active = false;
        foreach (var coin in coins)
            coin.Vanish();
    }

    protected override void Disabled() => Clear();

    protected override void Update()
    {
        collectionAge += Clock.Delta;
        var home = target.Alive() is { } wallet ? Layer.FromWindow(wallet.OnScreen.Centre) : default;
        var (flies, landed) = (target != null, 0);
        foreach (var coin in coins)
        {
            if (!coin.IsInAir)
                continue;
            if (!flies)
                coin.Fall();
            else if (coin.Fly(collectionAge, home, style))
                landed++;
        }
        // Last, because a listener may begin a new burst when the last coin has landed.
        for (; landed > 0; landed--)
        {
            var (count, of, listener) = (++arrivedCount, collectionCount, arrival);
            if (count == of)
                (target, arrival) = (null, null);
            listener?.Invoke(count, of);
        }
    }
}
