using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows "+1 XP" where it was earned, and lets the stars fly to the badge.</summary>
public sealed class GainExpCanvas(StarManager stars, LevelBlock badge) : Component
{
    const double ShowTime = 0.43; // seconds; stars that are earned meanwhile fly together with the first ones
    const double FadeTime = 0.24;
    const double ReadTime = 0.8; // seconds for which the badge stays above an open window
    const int MostStars = 12;

    // in the HUD's units
    static readonly Vector2 Beside = new(-160, -112);
    static readonly (Vector2 Place, float Size, Vector2 Drift)[] sparkles =
        [(new(-144, -30), 22, new(-9, -15)), (new(-56, -47), 32, new(8, -15)), (new(127, -23), 22, new(8, -15))];

    static readonly TextStyle
        number = new(StationUITheme.TitleFont, 64) { Colour = "#FFFFE3", Foot = "#FFBA2E", Outline = 0.12f, OutlineColour = "#572909" },
        unit = new(StationUITheme.TitleFont, 36) { Colour = "#FFF7D6", Outline = 0.12f, OutlineColour = "#572909", Across = Align.Start };

    readonly List<Glint> glints = [];
    Element panel = null!;
    PictureView star = null!;
    Label count = null!;
    FlyingCoins? flight;
    Routine? showing;
    int waiting, flying;

    protected override void Created()
    {
        star = new IconView("Star") { Size = new(96, 96) };
        count = new Label("", number);
        panel = Node.Add(new Row("Stars earned")
        {
            Hit = Hit.BranchThrough,
            Active = false,
            Anchor = Anchor.TopLeft,
            Pivot = new(0.5f),
            Height = 112,
            Gap = 10,
            Content = { star, count, new Label("XP", unit) { Width = 70 } },
        });
        foreach (var (place, size, _) in sparkles)
            glints.Add(panel.Add(new Glint(size) { Floats = true, Anchor = Anchor.Centre, Offset = place }));
    }

    /// <summary>Shows the gain next to its source on the screen or, without one, next to its place in the world or in the middle.</summary>
    public void Open(int gained, Vector3 position, Element? source)
    {
        var place = CurrencyFlowPresentation.ScreenOrigin(source) ?? CurrencyFlowPresentation.WorldOrigin(position);
        waiting += gained;
        showing?.Stop();
        showing = Run(Show(place ?? App.Size * new Vector2(0.5f, 0.43f), source));
    }

    IEnumerator<Wait> Show(Vector2 place, Element? source)
    {
        using var lift = HudLift.Over(source, badge.Canvas);
        count.Show($"+{waiting}");
        var hud = (Element)Node;
        panel.Offset = Vector2.Clamp(hud.FromWindow(place) + Beside, new(230, 170), hud.Bounds.Size - new Vector2(230, 75));
        (panel.Active, star.Opacity) = (true, 1);
        panel.Tween("fade", 0.09, t => panel.Opacity = t);
        panel.Tween("pop", 0.3, t => (panel.Zoom, panel.Position) = (0.58f + 0.42f * t, new(0, -24 * t, 0))).Ease(Ease.BackOut);
        star.Tween("turn", 0.4, t => star.Angle = -18 * (1 - t)).Ease(Ease.BackOut);
        for (var i = 0; i < glints.Count; i++)
            glints[i].Flash(0.06 + 0.07 * i, sparkles[i].Drift);
        yield return Wait.Seconds(ShowTime);
        yield return Wait.Until(() => flying == 0);
        Launch();
        star.Opacity = 0;
        panel.Tween("fade", FadeTime, t => panel.Opacity = 1 - t).Ease(Ease.QuadIn).Then(() => panel.Active = false);
        yield return Wait.Until(() => flying == 0);
        yield return Wait.Seconds(ReadTime);
    }

    void Launch()
    {
        flight ??= FlyingCoins.Make(Scene, "Stars", star.Picture!, MostStars);
        var (sent, landed) = (flying = waiting, 0);
        waiting = 0;
        flight.BurstCurrency(star.OnScreen.Centre / App.Size, Math.Min(sent, MostStars));
        flight.Collect(badge.Star, (arrived, of) =>
        {
            // If there are many, each flying star counts for several.
            var worth = sent * arrived / of - landed;
            landed += worth;
            flying -= worth;
            stars.Land(worth);
            Sounds.star.Play(pitch: 0.95f + 0.3f * arrived / of);
            badge.PlayArrivalFeedback();
        });
    }

    // When the HUD is hidden, all stars land at once. When the game closes, they are already saved.
    protected override void Disabled()
    {
        if (App.IsQuitting || Scene.IsClosing)
            return;
        flight?.Clear();
        panel.Active = false;
        var left = waiting + flying;
        waiting = flying = 0;
        if (left > 0)
            stars.Land(left);
    }
}
