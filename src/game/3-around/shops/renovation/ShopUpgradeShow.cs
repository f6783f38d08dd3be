using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The cut-scene for a new star. The camera flies in, old pieces vanish in dust, and new ones pop up one by one.</summary>
public sealed class ShopUpgradeShow(RentedShop shop) : Component
{
    const float Blend = 1, Settle = 0.2f, Rest = 1.1f, ShrinkTime = 0.28f, SpringTime = 0.5f;
    const float Creep = 0.45f, CreepTime = 4.5f; // metres, and seconds; the camera moves slowly forwards so that the view isn't static
    const float SamePlace = 0.2f; // metres

    View shot = null!;
    Particles dust = null!, sparkles = null!;
    Chance chance = null!;

    string SceneId => "upgrade_show_" + shop.Id;
    public bool Playing { get; private set; }
    /// <summary>
    /// The area between the camera and the new pieces, where nobody should stand. Null while the camera isn't there, or still far away.
    /// </summary>
    public (Vector3 Centre, float Radius)? KeptClear { get; private set; }

    protected override void Created()
    {
        var stage = Add(new Node("Upgrade show") { Clock = App.Game });
        shot = stage.Add(new Node("Shot")).Add(new View { Priority = 50, On = false });
        dust = stage.Add(new Particles(new(Material.Soft) { Most = 400, Gravity = -0.03f, Growth = 1.8f, FadeOut = 0.7f }));
        sparkles = stage.Add(new Particles(new(Material.Spark) { Most = 400, Gravity = 0.25f, Growth = 0.3f }));
        chance = App.Random("upgrade show");
    }

    /// <param name="had">The station's stars so far. It gets one more.</param>
    /// <param name="done">Called once: when all new pieces are there, or when the show is interrupted.</param>
    public void Play(int station, int had, Action done) => shot.Run(Steps(station, had, done));

    IEnumerator<Wait> Steps(int station, int had, Action? done)
    {
        var camera = App.Look.Camera;
        var usualBlend = camera.BlendSeconds;
        using var held = Hold.All(The.Player.playerScript.Hold(), The.Hud.Hide());
        try
        {
            (Playing, camera.BlendSeconds) = (true, Blend);
            Deeds.Tell(new CutsceneBegan(SceneId));
            var (eye, at) = (Node.ToWorld(shop.Stations[station].ShotEye), Node.ToWorld(shop.Stations[station].ShotAt));
            Aim(eye, at);
            var looks = Get<ShopLooks>()!;
            looks.Prepare(station, had + 1);
            yield return Wait.Seconds(Blend / 2);
            // Halfway, the camera is at its fastest, so players hardly notice that people disappear.
            KeptClear = (eye, Geometry.FlatDistance(eye, at));
            yield return Wait.Seconds(Blend / 2 + Settle);

            var (from, to) = (looks.Of(station, had), looks.Of(station, had + 1));
            yield return Wait.For(Vanish(from, to, isRoom: station == 0));
            yield return Wait.For(Appear(to, from));
            Vibrations.Light();
            done!();
            done = null;
            StepAside();
            MoveBoxes(to);
            yield return Wait.Seconds(Rest);

            shot.On = false;
            yield return Wait.Seconds(Blend / 2);
            KeptClear = null;
            yield return Wait.Seconds(Blend / 2);
        }
        finally
        {
            Playing = false;
            KeptClear = null;
            shot.On = false;
            camera.BlendSeconds = usualBlend;
            if (IsLive)
                done?.Invoke();
            Deeds.Tell(new CutsceneFinished(SceneId, Skipped: false));
        }
    }

    void Aim(Vector3 eye, Vector3 at)
    {
        var way = Vector3.Normalize(at - eye);
        shot.Node.WorldRotation = Geometry.Turn(way.Yaw(), way.Pitch());
        shot.Node.WorldPosition = eye;
        shot.Node.Tween("creep", CreepTime, t => shot.Node.WorldPosition = eye + way * Creep * t).Ease(Ease.SineInOut);
        (shot.Angle, shot.On) = (App.Look.Camera.Angle, true);
    }

    IEnumerator<Wait> Vanish(Node look, Node next, bool isRoom)
    {
        var pieces = Collect(look);
        foreach (var piece in pieces)
            Puff(Centre(piece), isRoom ? 1.6f : 1);
        for (var z = -2f; isRoom && z > -13.5f; z -= 3.6f)
        {
            for (var x = -1; x <= 1; x++)
                Puff(Node.ToWorld(new(2.2f * x, 0.6f, z)), 2.2f);
        }
        SoundManager.PlayEffect(Sounds.cleaning);
        var going = pieces.FindAll(piece => !Stays(piece, next));
        yield return Wait.For(shot.Node.Tween("shrink", ShrinkTime, t => Resize(going, 1 - Geometry.Smooth(t))).Ease(Ease.Linear));
        look.Active = false;
        Resize(going, 1);
    }

    // All tweens start at once, each with its own delay. So all pieces reach their full size even if the show is interrupted.
    IEnumerator<Wait> Appear(Node look, Node former)
    {
        var pieces = Collect(look);
        var centres = pieces.ConvertAll(Centre);
        var stagger = Math.Clamp(0.6 / pieces.Count, 0.04, 0.12);
        var coming = pieces.FindAll(piece => !Stays(piece, former));
        Resize(coming, 0);
        (look.Clock, look.Active) = (App.Game, true);
        foreach (var piece in coming)
            piece.Tween("spring", SpringTime, k => piece.Scale = new(Spring(k))).Ease(Ease.Linear).Wait(pieces.IndexOf(piece) * stagger);
        // Up to 27 pieces make a sound within a second. At this volume they are together as loud as a jingle.
        var sound = Sounds.furniturePlaced with { Volume = 0.45f / MathF.Sqrt(pieces.Count) };
        for (var i = 0; i < pieces.Count; i++)
        {
            Twinkle(centres[i]);
            sound.Play(pitch: 1 + 0.5f * i / pieces.Count);
            yield return Wait.Seconds(stagger);
        }
    }

    /// <summary>Moves the player aside if they now stand in a new table, or where new pieces keep them from leaving.</summary>
    void StepAside()
    {
        if (WayOut(The.Player.Feet) is { } free)
            The.Player.playerScript.PlaceAt(free, The.Player.playerCamera.WorldRotation.Yaw());
    }

    /// <summary>Moves boxes out of new tables, where the player couldn't find them.</summary>
    void MoveBoxes(Node look)
    {
        var room = look.SeenBounds();
        foreach (var box in ActiveSet<DeliveredBox>.Snapshot([]))
        {
            if (!box.IsCarried && room.Overlaps(box.Node.SeenBounds()) && WayOut(box.Node.WorldPosition) is { } free)
                box.PlaceInOtherBoxesPosition(free, box.Node.WorldRotation);
        }
    }

    /// <summary>The nearest place from which the player can walk to the door. Null if this is such a place.</summary>
    Vector3? WayOut(Vector3 place)
    {
        List<Vector3> way = [];
        // If no path leads from the door to this place, it ends at the nearest one that can be reached.
        var route = Node.WalkMap.Path(Get<ShopRenovation>()!.Gate, place, SimulationPlayer.TightGait, way);
        return route != Route.None && Geometry.FlatDistance(way[^1], place) > SamePlace ? way[^1] : null;
    }

    void Puff(Vector3 at, float size) => dust.Burst(6, _ =>
    {
        var way = AnyWay();
        return new(at + way * 0.3f * size, way * 0.7f * size, chance.Between(0.45f, 0.8f), 0.36f * size, "#FFF3E0B0");
    });

    void Twinkle(Vector3 at)
    {
        Sparkle.At(Scene, at);
        sparkles.Burst(12, _ => new(at, AnyWay() * 1.8f + Vector3.UnitY, chance.Between(0.6f, 1.1f), 0.13f, "#FFD65A"));
    }

    Vector3 AnyWay() => Geometry.Turn(chance.Between(0f, 360f), chance.Between(-70f, 10f)).Forward();

    /// <summary>The pieces of a model, from bottom to top.</summary>
    static List<Node> Collect(Node look) =>
        [.. look.Children.Where(piece => piece.Name != "Shadow" && piece.Get<MeshView>() != null).OrderBy(piece => piece.Position.Y)];

    /// <summary>
    /// True if a piece is replaced at once, behind the dust, instead of shrinking or growing. This applies to the walls, and to tables and
    /// benches that both models have in the same place, because guests may be sitting there.
    /// </summary>
    static bool Stays(Node piece, Node otherLook) => IsShell(piece) || IsSeating(piece)
        && otherLook.Children.Any(other => IsSeating(other) && Geometry.FlatDistance(other.Position, piece.Position) < SamePlace);

    static bool IsShell(Node piece) => piece.Name == "Shell";
    static bool IsSeating(Node piece) => piece.Name == "Bench" || piece.Name.StartsWith("Table", StringComparison.Ordinal);

    static Vector3 Centre(Node piece)
    {
        var box = piece.SeenBounds();
        return IsShell(piece) ? box.Centre with { Y = box.Least.Y + 0.4f } : box.Centre;
    }

    static void Resize(List<Node> pieces, float size)
    {
        foreach (var piece in pieces)
            piece.Scale = new(size);
    }

    /// <summary>A curve from 0 to 1 that overshoots and wobbles before it settles.</summary>
    static float Spring(float k) =>
        k >= 1 ? 1 : MathF.Max(0, 0.28f * MathF.Exp(-4.5f * k) * MathF.Sin(2.4f * MathF.PI * k) + 1 - MathF.Pow(1 - k, 6));
}
