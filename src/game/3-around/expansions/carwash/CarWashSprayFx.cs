using Tollaven.Engine;

namespace Tollaven;

/// <summary>The spray of one gun: a jet with drops and sounds, as long as the trigger is pressed.</summary>
public sealed class CarWashSprayFx(CarWashSprayFx.Kind kind, Node nozzle) : Component
{
    const float ShortestSpray = 0.15f; // seconds; after a shorter spray, the trigger makes no sound when it is released

    /// <param name="gravity">Factor for the normal gravity.</param>
    /// <param name="maxTime">Longest flight of the jet, in seconds.</param>
    /// <param name="rate">Drops per second.</param>
    /// <param name="sizeSpread">How much the size of a drop may vary, as a share of <paramref name="size"/>.</param>
    /// <param name="grow">Size of a drop at the end of its flight, as a factor of <paramref name="size"/>.</param>
    /// <param name="jetStart">Width of the jet at the nozzle, in metres.</param>
    public sealed record Kind(float speed, float gravity, float maxTime,
        float spread, float rate, float size, float sizeSpread, float grow, Colour tint,
        float jetStart, float jetEnd, float jetAlpha, float jetEndAlpha, float wiggle,
        Sound flow, Sound landing);

    public static readonly Kind Water = new(speed: 15, gravity: 0.35f, maxTime: 0.42f,
        spread: 0.045f, rate: 240, size: 0.042f, sizeSpread: 0.4f, grow: 1.7f, tint: new(0.62f, 0.85f, 1),
        jetStart: 0.018f, jetEnd: 0.075f, jetAlpha: 0.75f, jetEndAlpha: 0.375f, wiggle: 0.012f,
        Sounds.waterJet, Sounds.waterSplash);

    public static readonly Kind Foam = new(speed: 9.5f, gravity: 0.55f, maxTime: 0.6f,
        spread: 0.07f, rate: 150, size: 0.12f, sizeSpread: 0.3f, grow: 1.9f, tint: new(1, 0.92f, 0.97f),
        jetStart: 0.03f, jetEnd: 0.08f, jetAlpha: 0.4f, jetEndAlpha: 0, wiggle: 0.03f,
        Sounds.foamSpray, Sounds.foamSplat);

    /// <summary>
    /// The layers that stop a jet. Cars and people are not among them. The car in the bay is tested separately, by its exact
    /// <see cref="CarHull"/>.
    /// </summary>
    public static readonly int Mask = ~Layers.Mask(Layers.Player, Layers.Car, Layers.Customer, Layers.IgnoreRaycast);

    readonly SprayJet jet = new(kind, nozzle);
    readonly SprayDrops drops = kind == Foam ? new FoamDrops() : new WaterDrops();
    readonly SpraySound sound = new(kind, nozzle);
    CarWashCar? car;
    long sprayFrame = -1;
    bool spraying;
    float sprayedFor;

    /// <summary>From 0 to 1.</summary>
    public float Pressure { get; private set; }
    /// <summary>Raised when the trigger is released.</summary>
    public Signal Released { get; } = new();

    /// <summary>How many metres the jet falls over this distance.</summary>
    public float Drop(float distance) => jet.Drop(distance);

    /// <summary>Keeps the jet running for this frame. Call it in every frame in which the gun sprays.</summary>
    public void Spray(CarWashCar target) => (car, sprayFrame) = (target, App.Frame);

    protected override void Created()
    {
        Add(drops);
        Add(jet);
        Add(sound);
    }

    /// <summary>Simulates one frame. The gun calls this after it has moved the nozzle.</summary>
    public void Step()
    {
        if (Clock.Delta > 0)
        {
            jet.FollowNozzle();
            if (spraying != (sprayFrame == App.Frame))
                Switch();
            if (spraying)
                sprayedFor += Clock.Delta;
            jet.Fly(spraying, car.Alive());
            drops.Emit(jet, spraying);
        }
        Pressure = Geometry.Towards(Pressure, spraying ? 1 : 0, Clock.Delta / (spraying ? 0.08f : 0.22f));
        sound.Follow(jet, Pressure);
    }

    void Switch()
    {
        spraying = !spraying;
        if (spraying)
        {
            sprayedFor = 0;
            jet.Begin();
            CarWashSounds.PlayOnce(Sounds.gunTrigger, nozzle.WorldPosition);
        }
        else if (sprayedFor > ShortestSpray)
        {
            CarWashSounds.PlayOnce(Sounds.gunRelease, nozzle.WorldPosition);
            Released.Raise();
        }
    }
}
