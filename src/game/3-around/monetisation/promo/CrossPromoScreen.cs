using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// The screen of a television. It shows posters of our other games, which only change while the player is watching. Players can use it to
/// open the page of the game on the poster. If no game has a page, the television can't be used and nothing is reported.
/// </summary>
public sealed class CrossPromoScreen(MeshView screen, BoxCollider face, string placement) : InteractableObject
{
    const float Step = 0.25f, SecondsPerSlide = 7, SecondsForView = 1;
    const float ViewDistance = 14, Reach = 7;
    const int PostersPerGame = 2, SamplesNeeded = 3;

    static readonly Vector2 size = new(2.06f, 1.11f);
    /// <summary>Points that are tested to find out if the player sees the screen. Relative to its middle and its size.</summary>
    static readonly Vector2[] samples = [new(0, 0), new(-0.35f, -0.35f), new(0.35f, -0.35f), new(-0.35f, 0.35f), new(0.35f, 0.35f)];
    static readonly int obstacles = ~Layers.Mask(Layers.IgnoreRaycast, Layers.Player);

    /// <summary>The screen's shader. It is equally bright by day and by night.</summary>
    static readonly Surface tube = new("Television", """
        vec3 shown = texture(picture, uv, -0.5).rgb;
        albedo = 0.08 * shown;
        glow = 0.8 * shown * shown;
        """);

    readonly List<(string Name, Material[] Poster, CrossPromoGame Game)> slides = [];
    readonly HashSet<CrossPromoGame> viewed = [];
    IReadOnlyDictionary<CrossPromoGame, string>? pages;
    float seenSeconds, slideSeconds;
    int slide;
    bool promotes, counting;

    /// <summary>The name of the current poster.</summary>
    public string Poster => slides[slide].Name;

    public override bool AnswersTaps => true;
    public override bool ConditionForFrame =>
        promotes && !OnboardingModalScope.AnyModalOpen && PlayerFree && IsWithinReach(The.Player.playerCamera.WorldPosition);

    static bool PlayerFree => The.Player is { IsFree: true, controller.freeze: false, HoldsItem: false };

    /// <summary>Makes a television. Its node is in the middle of the screen and faces the viewers.</summary>
    public static Node Make(string placement)
    {
        Game.App.Look.Add(tube);
        var (glass, half) = (new MeshBuilder("Television"), size / 2);
        glass.Face(new(half.X, half.Y, 0), new(-half.X, half.Y, 0), new(-half.X, -half.Y, 0), new(half.X, -half.Y, 0));
        var node = new Node("Television") { Layer = Layers.Interactable, Clock = Game.App.Real };
        var screen = node.Add(new MeshView(glass.Build(), Material.Solid) { CastsShadow = false });
        node.Add(new CrossPromoScreen(screen, node.Add(new BoxCollider(new(size, 0.02f)) { Trigger = true }), placement));
        return node;
    }

    protected override void Started()
    {
        BuildSlides();
        Node.Every(Step, Watch);
    }

    public override void Interact()
    {
        if (!ConditionForFrame || !The.CrossPromo.OpenStore(slides[slide].Game, placement))
            return;
        CloseFrame();
        viewed.Add(slides[slide].Game);
    }

    /// <summary>Makes the list of posters, in which the games alternate.</summary>
    void BuildSlides()
    {
        var others = Enum.GetValues<CrossPromoGame>().Where(game => game != CrossPromo.SelfInfo.Game).ToList();
        pages = The.CrossPromo.Pages;
        promotes = others.Exists(The.CrossPromo.CanPromote);
        counting = false;
        slides.Clear();
        for (var number = 1; number <= PostersPerGame; number++)
        {
            foreach (var game in promotes ? others.Where(The.CrossPromo.CanPromote) : others)
            {
                var name = $"{game}_{number}";
                slides.Add((name, [new(tube.Name) { Picture = App.Assets.Picture("posters/" + name) }], game));
            }
        }
        ShowSlide(0);
    }

    void ShowSlide(int index)
    {
        seenSeconds = 0;
        slideSeconds = 0;
        slide = index % slides.Count;
        screen.Materials = slides[slide].Poster;
    }

    void Watch()
    {
        if (pages != The.CrossPromo.Pages)
            BuildSlides();
        if (promotes && !counting && !FirstDay.Active)
        {
            counting = true;
            foreach (var (_, _, each) in slides)
                The.CrossPromo.RecordSession(each, placement);
        }
        if (!App.HasFocus || App.IsPaused || !IsVisibleFrom(App.Look.Camera))
        {
            seenSeconds = 0;
            return;
        }
        seenSeconds += Step;
        slideSeconds += Step;
        if (counting && seenSeconds >= SecondsForView && viewed.Add(slides[slide].Game))
            The.CrossPromo.RecordView(slides[slide].Game, placement);
        if (slideSeconds >= SecondsPerSlide)
            ShowSlide(slide + 1);
    }

    bool IsWithinReach(Vector3 eye) => Vector3.Distance(face.Closest(eye), eye) <= Reach;

    bool IsVisibleFrom(Camera camera)
    {
        var toEye = camera.Place - Node.WorldPosition;
        if (toEye.Length() > ViewDistance || Vector3.Dot(toEye, Node.Forward) <= 0)
            return false;
        var seen = 0;
        foreach (var sample in samples)
        {
            if (Sees(camera, Node.ToWorld(new Vector3(sample * size, 0))) && ++seen == SamplesNeeded)
                return true;
        }
        return false;
    }

    bool Sees(Camera camera, Vector3 point)
    {
        var (pixel, way) = (camera.ToScreen(point), point - camera.Place);
        return pixel is { X: >= 0, Y: >= 0, Z: > 0 } && pixel.X <= camera.Size.X && pixel.Y <= camera.Size.Y
            && !CoveredByUi(new(pixel.X, pixel.Y))
            && !App.Physics.Ray(new(camera.Place, Vector3.Normalize(way)), way.Length() - 0.02f, out _, obstacles);
    }

    // Only elements that stop the pointer count. The invisible areas for walking and looking cover the whole window, but hide nothing.
    bool CoveredByUi(Vector2 pixel) => App.Interface.At(pixel).Exists(static element => element.Hit == Hit.Shield);
}
