/*
 * Runs a fixed pool of pictures, each with a streak, that either fall freely or fly home to an
 * element. The burst methods fill slots through Spawn and set the timing for a later flight;
 * Collect then sets the target, counts what is in the air and gives each picture its turn to
 * leave. Update moves the active pictures, by Fall without a target and by Fly with one, and
 * reports landings last. A slot is in use while its picture is active. Origins are shares of the
 * screen; Spawn turns them into positions on the layer.
 */
using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Coins, notes and other little things that burst out somewhere on the screen and fly home to a wallet.</summary>
public sealed class SlotCelebrationVFX : Component
{
    public const int Capacity = 64;

    const float GatherDuration = 0.18f;
    const float FullWidth = 1600; // the screen that all measures here are meant for
    const float Gravity = 950;

    static readonly Finish flashFinish = new(100, new Coat(50, "#FFB83B") { Softness = 50 });

    sealed class Particle(PictureView picture, Shape streak)
    {
        public PictureView Picture => picture;
        public Shape Streak => streak;
        /// <summary>
        /// Start, launch, drift and delay are written by Collect and mean nothing while the coin
        /// just falls.
        /// </summary>
        public Vector2 position, velocity, start, launch, drift;
        public float age, lifetime, spin, size, delay;
    }

    readonly Canvas layer;
    readonly Picture coin;
    readonly Particle[] particles;
    readonly Panel flash;
    readonly Chance chance = Game.App.Random("effects");
    float flightDuration, departureSpread, collectionAge;
    /// <summary>
    /// The clock holds the fraction of a coin still owed, so the rate of the rain doesn't depend on
    /// the frame rate.
    /// </summary>
    float showerRemaining, emissionRate, emissionClock;
    bool tumbles, gathers;
    Element? target;
    Action<int, int>? arrival;
    int arrivedCount, collectionCount;

    SlotCelebrationVFX(Canvas layer, Picture coin, int capacity)
    {
        this.layer = layer;
        this.coin = coin;
        flash = layer.Add(new Panel(flashFinish, "RewardFlash") { Active = false, Size = new(200), Pivot = new(0.5f) });
        // A capacity of 0 or less still gives one particle, and anything above 64 gives 64.
        particles = new Particle[Math.Clamp(capacity, 1, Capacity)];
        for (var i = 0; i < particles.Length; i++)
        {
            var streak = layer.Add(new Shape(DrawStreak) { Active = false, Pivot = new(0.5f) });
            particles[i] = new(new(coin) { Active = false, Pivot = new(0.5f) }, streak);
        }
        // Above all streaks: one draw for each kind.
        foreach (var particle in particles)
            layer.Add(particle.Picture);
    }

    /// <summary>A layer of its own over everything else.</summary>
    public static SlotCelebrationVFX Make(Node owner, string name, Picture coin, int capacity)
    {
        var layer = new Canvas(name) { Level = CanvasLevels.FlyingCoins, Hit = Hit.BranchThrough };
        var effects = layer.Add(new SlotCelebrationVFX(layer, coin, capacity));
        owner.Add(layer);
        return effects;
    }

    public Canvas Layer => layer;
    /// <summary>
    /// Already false when the last coin's arrival is told.
    /// </summary>
    public bool IsCollecting => target != null;
    /// <summary>
    /// Scales measures to the real width: 1 at 1600, 0.5 at 800. The floor of 0.1 keeps sizes above
    /// zero on a layer without a width.
    /// </summary>
    float Unit => MathF.Max(layer.Bounds.Width / FullWidth, 0.1f);

    /// <summary>Where coins come from when nobody knows better.</summary>
    public static readonly Vector2 Middle = new(0.5f, 0.57f);

    /// <summary>Throws up as many as are free, with a flash. The origin is a share of the screen, from its top left.</summary>
    public void Burst(Vector2 origin, int count)
    {
        (target, arrival) = (null, null);
        // This and the spread are only read once Collect sends the coins off.
        flightDuration = 0.82f;
        departureSpread = 0.72f;
        tumbles = false;
        // Must come before any coin is thrown: it lays out a new layer, and Spawn needs the
        // layer's size to place a coin.
        Flash(origin);
        foreach (var particle in particles)
        {
            // Falling doesn't touch the streak, so one left by an interrupted flight would hang in
            // the air.
            particle.Streak.Active = false;
            // The count only goes down for free slots. Coins still in the air stay there, and what
            // finds no slot is dropped.
            if (!particle.Picture.Active && count-- > 0)
                Throw(particle, origin, new(chance.Between(-650, 650), -chance.Between(430, 950)));
        }
    }

    /// <summary>A burst, and then it rains. Each step of intensity, from 0 on, brings more and for longer.</summary>
    public void Celebrate(int intensity)
    {
        // Intensity 0 throws 28 coins, then about 19 more in 1.4 s; intensity 2 throws 48, then
        // about 55 in 2.3 s, as far as slots are free.
        Burst(Middle, 28 + 10 * intensity);
        (showerRemaining, emissionRate) = (1.4f + 0.45f * intensity, 14 + 5 * intensity);
    }

    /// <summary>A small fan of the wallet's own coins.</summary>
    public void BurstCurrency(Vector2 origin, int count)
    {
        // Frees all slots, as the loop below overwrites them from the first on without looking
        // whether they are in use.
        Clear();
        flightDuration = 0.58f;
        departureSpread = 0.22f;
        tumbles = false;
        Flash(origin);
        count = Math.Min(count, particles.Length);
        for (var i = 0; i < count; i++)
        {
            // Spreads evenly around the middle: five coins get -96, -48, 0, 48 and 96 sideways. Y
            // grows downwards, so negative speeds rise.
            var velocity = new Vector2((i - (count - 1) / 2f) * 48, -180 - 35 * (i % 3));
            Spawn(particles[i], origin, coin, 44 + 4 * (i % 3), velocity, (i - count / 2f) * 9, 0.3f);
        }
    }

    /// <summary>Five coins and two notes rise out of a box of money.</summary>
    public void BurstRestaurantCash(Vector2 origin, Picture restaurantCoin, Picture banknote)
    {
        Clear();
        flightDuration = 0.5f;
        departureSpread = 0.24f;
        tumbles = true;
        Flash(origin);
        for (var i = 0; i < Math.Min(7, particles.Length); i++)
        {
            var velocity = new Vector2((i - 3) * 75, -390 - 65 * (i % 3));
            Spawn(particles[i], origin, i < 5 ? restaurantCoin : banknote, i < 5 ? 54 : 65, velocity, (i - 3) * 17, 1);
        }
    }

    void Flash(Vector2 origin)
    {
        // Without a width, the origin would come out as the corner of the layer.
        if (layer.Bounds.Width == 0)
            App.Interface.LayoutNow(); // made in this very frame
        (flash.Active, flash.Position) = (true, new(origin * layer.Bounds.Size, 0));
        // Dividing by the panel's own width turns a wanted width into a zoom: the flash grows from
        // 90 to 430 units while it fades.
        flash.Tween("flash", 0.6, age => (flash.Zoom, flash.Opacity) = ((90 + 340 * age) * Unit / flash.Width, 0.7f * (1 - age)))
            .Ease(Ease.Linear).Then(() => flash.Active = false);
        flash.Opacity = 0;
    }

    void Throw(Particle particle, Vector2 origin, Vector2 velocity) =>
        Spawn(particle, origin, coin, chance.Between(56, 88), velocity, chance.Between(-180, 180), 1);

    void Rain()
    {
        showerRemaining -= Clock.Delta;
        // At 14 coins a second, a frame of 0.1 s adds 1.4: one coin falls and 0.4 is carried over.
        for (emissionClock += emissionRate * Clock.Delta; emissionClock >= 1; emissionClock--)
        {
            // With no free slot the coin is skipped but still paid for, so no backlog pours out
            // later.
            if (Array.Find(particles, particle => !particle.Picture.Active) is not { } free)
                continue;
            Throw(free, new(chance.Between(0.02f, 0.98f), -0.1f), new(chance.Between(-100, 100), chance.Between(100, 250)));
            // Must follow Throw, which sets a shorter random lifetime. These coins start above the
            // screen and need longer to cross it.
            free.lifetime = 2.4f;
        }
    }

    void Spawn(Particle particle, Vector2 origin, Picture picture, float size, Vector2 velocity, float angle, float spinShare)
    {
        (particle.position, particle.velocity) = (origin * layer.Bounds.Size, velocity * Unit);
        particle.age = 0;
        particle.lifetime = chance.Between(1.6f, 2.3f);
        particle.size = size * Unit;
        particle.spin = chance.Between(170, 400) * spinShare * (chance.Happens(0.5f) ? 1 : -1);
        var view = particle.Picture;
        // Set anew each time, as the slot may have shown another picture before.
        view.Picture = picture;
        view.Size = new(particle.size);
        view.Angle = angle;
        view.Active = true;
        // Starts small and fully opaque, whatever the slot's last coin left behind; Fall then
        // grows it to full size within 0.1 s.
        Show(particle, 0.2f, 1, 1);
    }

    /// <summary>Sends all that is in the air to an element, and tells of each that lands: the how many-th, and of how many.</summary>
    /// <param name="origin">Where some burst out first if the air is empty, and where they gather before they leave.</param>
    public void Collect(Element? target, Action<int, int>? onArrival, Vector2? origin = null, bool gatherAtOrigin = false)
    {
        if (target == null)
        {
            Clear();
            return;
        }
        // No coin may join after the count below, or the total would be wrong.
        showerRemaining = 0;
        if (!particles.Any(particle => particle.Picture.Active))
            Burst(origin ?? Middle, 28);
        // Set only after the burst above, which resets target and arrival.
        this.target = target;
        arrival = onArrival;
        collectionAge = 0;
        arrivedCount = 0;
        gathers = gatherAtOrigin;
        collectionCount = particles.Count(particle => particle.Picture.Active);
        var next = 0;
        foreach (var particle in particles)
        {
            if (!particle.Picture.Active)
                continue;
            // Spaces the departures evenly: 28 coins with a spread of 0.72 leave about 0.027 s
            // apart, the last at 0.72 s. The lower limit of 1 avoids dividing by zero for a single
            // coin.
            particle.delay = (gathers ? GatherDuration : 0) + departureSpread * next++ / Math.Max(collectionCount - 1, 1);
            particle.start = particle.position;
            var speed = particle.velocity.Length();
            // Caps the speed at 220 units but keeps its direction. A coin at rest takes the other
            // branch, so nothing is divided by zero.
            particle.drift = speed > 220 * Unit ? particle.velocity * (220 * Unit / speed) : particle.velocity;
            // The point where waiting ends and the flight begins. It has to match what Waiting
            // returns at that moment, or the coin would jump.
            particle.launch = gathers
                ? (origin ?? Middle) * layer.Bounds.Size + new Vector2(chance.Between(-48, 48), chance.Between(-30, 24)) * Unit
                : Drifted(particle, particle.delay);
        }
    }

    /// <summary>
    /// Drops a collection under way without telling its listener of the coins still missing.
    /// </summary>
    public void Clear()
    {
        target = null;
        arrival = null;
        showerRemaining = 0;
        emissionClock = 0;
        flash.Active = false;
        foreach (var particle in particles)
            particle.Picture.Active = particle.Streak.Active = false;
    }

    protected override void Disabled() => Clear();

    /// <summary>Where a coin is until its turn to leave comes.</summary>
    Vector2 Waiting(Particle particle) => gathers
        ? Vector2.Lerp(particle.start, particle.launch, Geometry.Smooth(MathF.Min(collectionAge / GatherDuration, 1)))
        : Drifted(particle, collectionAge);

    /// <summary>
    /// Starts at the drift's speed and slows down smoothly, covering at most a quarter of it: 55
    /// units for a drift of 220. As it depends on time alone, Collect can ask for a future place.
    /// </summary>
    static Vector2 Drifted(Particle particle, float time) => particle.start + particle.drift * (1 - MathF.Exp(-4 * time)) * 0.25f;

    protected override void Update()
    {
        if (showerRemaining > 0)
            Rain();
        collectionAge += Clock.Delta;
        // Read anew each frame, so that coins follow a wallet that moves.
        var home = target.Alive() is { } element ? layer.FromWindow(element.OnScreen.Centre) : default;
        var (flying, landed) = (target != null, 0);
        foreach (var particle in particles)
        {
            if (!particle.Picture.Active)
                continue;
            particle.age += Clock.Delta;
            if (!flying)
                Fall(particle);
            else if (!Fly(particle, home))
                landed++;
        }
        // Told last: whoever hears of the last coin may begin a new burst.
        for (var i = 0; i < landed; i++)
        {
            var (told, of) = (++arrivedCount, collectionCount);
            // Kept in a local, because the fields are cleared before the last call. A collection
            // that the listener starts is then not wiped out.
            var hears = arrival;
            if (told == of)
                (target, arrival) = (null, null);
            hears?.Invoke(told, of);
        }
    }

    void Fall(Particle particle)
    {
        particle.velocity.Y += Gravity * Unit * Clock.Delta;
        particle.position += particle.velocity * Clock.Delta;
        particle.Picture.Angle += particle.spin * Clock.Delta;
        // Frees the slot. Until then the coin fades during its last 0.4 s.
        if (particle.age >= particle.lifetime)
            particle.Picture.Active = false;
        else
            Show(particle, MathF.Min(particle.age / 0.1f, 1), Turned(particle), MathF.Min((particle.lifetime - particle.age) / 0.4f, 1));
    }

    /// <summary>Moves a coin on. False once it is home.</summary>
    bool Fly(Particle particle, Vector2 home)
    {
        var before = particle.position;
        var flown = Math.Clamp((collectionAge - particle.delay) / flightDuration, 0, 1);
        // Stays at 0 until the coin's delay is over. The flight then starts slowly and speeds up:
        // half the time covers 0.325 of the curve's parameter.
        particle.position = flown == 0
            ? Waiting(particle)
            : OnWay(particle.launch, home, 0.3f * flown + 0.7f * flown * flown);
        if (flown >= 1)
        {
            particle.Picture.Active = particle.Streak.Active = false;
            return false;
        }
        // Notes and coins from the box keep spinning. Others ease towards a tilt that swings from
        // -12 to 12 and back; the limit of 1 prevents overshooting in a long frame.
        if (tumbles)
            particle.Picture.Angle += particle.spin * Clock.Delta;
        else
            particle.Picture.Angle += MathF.Min(14 * Clock.Delta, 1) * (24 * MathF.Sin(MathF.PI * flown) - 12 - particle.Picture.Angle);
        // Shrinks from 1.15 to 0.5 over the last 17% of the flight. Full opacity also restores a
        // coin that was fading when it was collected.
        Show(particle, 1.15f - 0.65f * Math.Clamp((flown - 0.83f) / 0.17f, 0, 1), tumbles ? Turned(particle) : 1, 1);
        Trail(particle, particle.position - before, flown);
        return true;
    }

    /// <summary>Up in an arc and down onto the wallet from above, but never out of the screen.</summary>
    Vector2 OnWay(Vector2 from, Vector2 to, float share)
    {
        var lift = MathF.Min(0.18f * layer.Bounds.Height, 175 * Unit);
        var ceiling = 35 * Unit;
        var way = to.X - from.X;
        var first = new Vector2(from.X + 0.35f * way, MathF.Max(from.Y - lift, ceiling));
        var second = new Vector2(to.X - 0.22f * way, MathF.Max(to.Y - 0.6f * lift, ceiling));
        var left = 1 - share;
        // A cubic Bézier curve, exactly at the start for share 0 and at home for share 1. It stays
        // within the hull of its four points, so the ceiling on the inner two suffices if both
        // ends are on the screen.
        return left * left * left * from + 3 * left * left * share * first + 3 * left * share * share * second + share * share * share * to;
    }

    void Trail(Particle particle, Vector2 step, float flown)
    {
        var streak = particle.Streak;
        // A zero step has no direction, and normalizing it below would give NaN.
        streak.Active = flown is > 0.015f and < 0.99f && step != default;
        if (!streak.Active)
            return;
        // The way covered in 0.075 s at the current speed, so the length doesn't depend on the
        // frame rate.
        var length = Math.Clamp(step.Length() / MathF.Max(Clock.Delta, 0.001f) * 0.075f, 36 * Unit, 130 * Unit);
        // Moves the streak's centre back by 0.42 of its length, so that its front end still
        // reaches slightly past the coin's centre.
        var place = particle.position - Vector2.Normalize(step) * length * 0.42f;
        (streak.Size, streak.Position) = (new(length, 15 * Unit), new(place, 0));
        streak.Angle = MathF.Atan2(step.Y, step.X) / Geometry.Degrees;
    }

    static void DrawStreak(Pen pen, Vector2 size) =>
        pen.Shadow(new Rect(0, 0, size.X, size.Y).Grown(-size.Y * 0.3f), size.Y / 2, size.Y * 0.3f, "#FFC940B3");

    // A coin that turns shows its edge.
    static float Turned(Particle particle) => MathF.Max(MathF.Abs(MathF.Cos(6 * particle.age)), 0.4f);

    /// <summary>
    /// The width factor squeezes only the horizontal scale, which makes a coin seem to turn.
    /// </summary>
    static void Show(Particle particle, float scale, float width, float opacity)
    {
        particle.Picture.Position = new(particle.position, 0);
        particle.Picture.Scale = new(scale * width, scale, 1);
        particle.Picture.Opacity = opacity;
    }
}
