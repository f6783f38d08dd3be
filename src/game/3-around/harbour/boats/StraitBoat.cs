using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A floating boat. Other code moves it with <see cref="Steer"/>. The boat itself adds rocking, wake and sound.</summary>
public sealed class StraitBoat(BoatKind kind, Node hull) : Component
{
    public const float WaterY = -0.55f;

    const float FullWakeAt = 10; // metres per second
    const float LeanPerTurn = 0.11f, MostLean = 5;
    const float AppearSeconds = 2; // seconds in which a boat grows or shrinks if it has to appear or disappear within the player's view
    const float DetailWithin = 10, CrewWithin = 20; // boat lengths from the camera; further away they are only a few pixels

    static readonly (Colour Paint, Colour Letter)[] schemes =
    [
        ("#F2604A", "#FFFAF0"), ("#22A7A6", "#FFFAF0"), ("#FFBE3D", "#233A5E"), ("#2F86E8", "#FFFAF0"),
        ("#8CCBF2", "#233A5E"), ("#FF8A32", "#FFFAF0"), ("#8A4F8F", "#FFBE3D"), ("#72B043", "#FFFAF0"),
    ];

    public readonly BoatKind kind = kind;
    /// <summary>The part that moves with the waves. The boat's own node stays level.</summary>
    public readonly Node hull = hull;

    readonly MeshView wake = Wake.Make(kind);
    readonly Speaker engine = Sounds.boatEngine.MakeLoop();
    readonly MeshView[] details = [.. hull.SelectMany(part => part.InChildren<MeshView>())];
    float phase, heading, lean, size = 1;
    bool isGone;

    public BoatCrew Crew { get; } = hull.Add(new BoatCrew());
    /// <summary>In metres per second. Negative when the boat goes astern.</summary>
    public float Speed { get; private set; }
    public float X => Node.Position.X;
    public float HalfLength => kind.length / 2;
    public float HalfBeam => kind.beam / 2;

    public static Chance Chance => Game.App.Random("boats");

    public static StraitBoat Make(BoatKind kind)
    {
        var node = new Node(kind.model);
        var boat = node.Add(new StraitBoat(kind, node.Add(Game.App.Assets.Model(kind.model).Make())) { phase = Chance.Between(0, 100) });
        node.Add(new Node("Wake")).Add(boat.wake);
        node.Add(boat.engine);
        var (paint, letter) = Chance.Pick(schemes);
        boat.hull.Get<MeshView>()!.Tint = paint;
        ShowOne(boat.hull.Find("Names"), letter);
        ShowOne(boat.hull.Find("Registrations"), letter);
        return boat;
    }

    static void ShowOne(Node? options, Colour colour)
    {
        if (options == null)
            return;
        var shown = Chance.Pick(options.Children);
        foreach (var option in options)
            option.Active = option == shown;
        var letters = shown.Get<MeshView>()!;
        (letters.Tint, letters.CastsShadow) = (colour, false);
    }

    public void Steer(Vector3 position, float yaw, float pace)
    {
        Node.At(position.Flat(WaterY), yaw);
        Speed = pace;
    }

    /// <summary>True if the player would see the boat at this position.</summary>
    public bool Seen(Vector3 at) => App.Look.Camera.Sees(Box.Around(at.Flat(1.5f), new(kind.length + 2, 5, kind.length + 2)));

    /// <summary>Finds the X position at which the boat can appear on a lane without being seen.</summary>
    /// <param name="nearest">The search begins here and goes west.</param>
    /// <param name="furthest">The boat appears here at the latest, even if the player sees it.</param>
    /// <param name="lane">Z position of the lane.</param>
    public float HiddenStart(float nearest, float furthest, float lane)
    {
        var x = nearest;
        while (x > furthest && Seen(new(x, 0, lane)))
            x -= 10;
        return x;
    }

    /// <summary>Removes the boat. If the player can see it, it sails straight on and shrinks first.</summary>
    public void PutAway()
    {
        isGone = true;
        if (!Seen(Node.Position))
            Node.Destroy();
    }

    protected override void Started() => (heading, size) = (Node.Rotation.Yaw(), Seen(Node.Position) ? 0 : 1);

    protected override void Update()
    {
        if (Clock.Delta > 0)
        {
            Pose();
            Appear();
        }
        var away = Vector3.Distance(Node.Position, App.Look.Camera.Place);
        foreach (var detail in details)
            detail.Visible = away < DetailWithin * kind.length;
        Crew.IsInSight = away < CrewWithin * kind.length;
        UpdateEngineSound(away);
    }

    void Pose()
    {
        var yaw = Node.Rotation.Yaw();
        var leansTo = Math.Clamp(Geometry.AngleTo(yaw, heading) / Clock.Delta * Speed * LeanPerTurn, -MostLean, MostLean);
        (heading, lean) = (yaw, Geometry.Lerp(lean, leansTo, Geometry.CatchUp(2, Clock.Delta)));

        var lift = kind.bowLift * Math.Clamp(Speed / kind.cruise, 0, 1);
        hull.Position = new(0, kind.bob * Swell(1.3, phase), 0);
        hull.Rotation = Geometry.Turn(0, kind.pitch * Swell(0.9, phase) - lift, kind.roll * Swell(1.1, 1.7f * phase) + lean);
        wake.Amount = Math.Clamp(Speed / FullWakeAt, 0, 1);
    }

    float Swell(double pace, float offset) => (float)Math.Sin(pace * Clock.Now + offset);

    void Appear()
    {
        if (size == 1 && !isGone)
            return;
        size = Geometry.Towards(size, isGone ? 0 : 1, Clock.Delta / AppearSeconds);
        Node.Scale = new(MathF.Max(Geometry.Smooth(size), 0.01f));
        if (isGone)
            Node.Position += Node.Forward * Speed * Clock.Delta;
    }

    void UpdateEngineSound(float away)
    {
        var isHeard = Speed != 0 && !Clock.IsPaused && away < engine.Far;
        engine.Pitch = 0.5f + MathF.Abs(Speed) * 0.045f;
        if (isHeard && !engine.IsPlaying)
            engine.Play();
        else if (!isHeard && engine.IsPlaying)
            engine.Stop();
    }

    protected override void LateUpdate()
    {
        if (isGone && size == 0)
            Node.Destroy();
    }

    protected override void Enabled() => ActiveSet<StraitBoat>.Add(this);
    protected override void Disabled() => ActiveSet<StraitBoat>.Remove(this);
}
