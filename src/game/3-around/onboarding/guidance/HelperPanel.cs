using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The helper and what he says, in an upper corner where he covers nothing that he points at.</summary>
public sealed class HelperPanel : Element
{
    /// <summary>What a window has to leave free at its left, so that he hides nothing of it.</summary>
    public const float LeastRoom = TowerWidth + 2 * TowerMargin;

    const float WidthShare = 0.38f, MostWidth = 640, WideHeight = 180, SideMargin = 32, TopGap = 110, FootGap = 60;
    const float NarrowHeight = 380, NarrowWidth = 330; // beside a window he stands above his words
    const float TowerHeight = 560, TowerWidth = 230, TowerMargin = 14; // and beside a wide one above his title, too
    const float VoiceButtonRoom = 14; // it stands out over his corner
    const float EdgeRoom = 34; // for the hat above the panel and the voice button below it
    const double Lingers = 0.15; // between two steps he does not flicker
    const double LeastRest = 0.6, GlideTime = 0.2;
    const float Bearable = 0.02f; // of the panel: so little may lie under it before it moves away
    static readonly Finish sun = new(22, new(0, "#F4B93C", "#E9A227"), new(2, "#FFE58A", "#FFCE4E"));
    static readonly TextStyle oneLine =
        StationUITheme.Text(TextRole.Title, size: 30) with { Colour = StationUITheme.Teal, Across = Align.Start, LeastSize = 19 };
    static readonly TextStyle besideHim = oneLine with { Wrap = true, Lines = 4 };

    readonly Panel backdrop;
    readonly HelperPortrait portrait;
    readonly Label title;
    readonly HelperWords body;
    readonly List<Rect> taken = [];
    bool speaks, hasNewTitle, helperOnLeft, wasLow;
    double spokeAt = double.MinValue, movedAt = double.MinValue;
    (Vector2 Room, Vector2 Size, float Top) layout;
    Vector2 place, glide;

    public HelperPanel(StationOnboardingVoice voice) : base("Helper")
    {
        Active = false;
        this.On(Style.Card);
        backdrop = Add(new Panel(sun));
        portrait = Add(new HelperPortrait(() => voice.IsSpeaking));
        title = Add(new Label("", oneLine));
        body = Add(new HelperWords());
    }

    /// <summary>"" while he says nothing.</summary>
    public string Title => speaks ? title.Text : "";
    public string Body => speaks ? body.Text : "";

    public void Say(string heading, string words)
    {
        if (heading != title.Text && IsActive)
            this.Tween("pop", 0.25, t => Zoom = 1 + 0.04f * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear);
        hasNewTitle |= heading != title.Text;
        speaks = true;
        title.Text = heading;
        body.Text = words;
    }

    public void Hush() => speaks = false;

    /// <summary>The player did as he was told.</summary>
    public void Cheer() => portrait.Cheer();

    /// <summary>Once a frame. All is in the canvas's measure.</summary>
    /// <param name="inSight">What he must not hide.</param>
    /// <param name="isLow">He stands at the foot of the screen: a window or a counter has all that matters above.</param>
    public void Show(List<Rect> inSight, Rect? window, bool isLow)
    {
        var wasSeen = Active;
        if (speaks)
            spokeAt = Clock.Now;
        Active = Clock.Now < spokeAt + Lingers;
        if (!speaks)
            return;

        var room = ((Element)Parent!).Bounds.Size;
        var size = new Vector2(MathF.Min(WidthShare * room.X, MostWidth), WideHeight);
        var margin = SideMargin;
        if (window?.X is { } beside && beside - 2 * SideMargin < size.X)
        {
            if (beside - 2 * SideMargin >= NarrowWidth)
                size = new(beside - 2 * SideMargin, NarrowHeight);
            else if (MathF.Round(beside) >= LeastRoom)
            {
                margin = TowerMargin; // off the close button
                size = new(beside - 2 * TowerMargin, TowerHeight);
                helperOnLeft = true;
            }
        }
        helperOnLeft |= isLow && !wasLow; // off the cart
        wasLow = isLow;
        if (window == null && !isLow)
            room.X = RoomBesideLaunchers(room.X);
        Move(room, size, margin, isLow ? room.Y - size.Y - FootGap : TopGap, inSight, wasSeen);
        this.Put(place.X + glide.X, place.Y + glide.Y, size.X, size.Y);

        backdrop.Put(10, 10, 150, 160);
        portrait.Put(5, -30, 160, 200);
        title.Style = size.Y > WideHeight ? besideHim : oneLine;
        if (size.Y == TowerHeight)
        {
            title.Put(20, 182, size.X - 40, 100);
            body.Put(20, 290, size.X - 40, size.Y - 310);
        }
        else if (size.Y > WideHeight)
        {
            title.Put(172, 16, size.X - 188, 148);
            body.Put(22, 182, size.X - 44, size.Y - 206);
        }
        else
        {
            title.Put(178, 14, size.X - 200, 44);
            body.Put(178, 58, size.X - 208, 108);
        }
    }

    /// <summary>Once other launchers stand on top of the shop's, they reach up to the helper.</summary>
    float RoomBesideLaunchers(float width) => The.Hud.offer.IsVisible || The.Hud.harbour.IsVisible
        ? The.Hud.shop.OnScreen.X / ((Canvas)Parent!).PixelsPerUnit - VoiceButtonRoom
        : width;

    /// <summary>
    /// The panel stays where it is while it hides next to nothing there. Things rush across the screen when the player turns, so the panel
    /// then rests between two moves, and glides.
    /// </summary>
    void Move(Vector2 room, Vector2 size, float margin, float top, List<Rect> inSight, bool wasSeen)
    {
        var wasOnLeft = helperOnLeft;
        var best = FindPlace(room, size, margin, top, inSight);
        var newLayout = (((Element)Parent!).Bounds.Size, size, top);
        var keepsLayout = wasSeen && newLayout == layout;
        var glides = keepsLayout && App.Input.CapturesMouse;
        layout = newLayout;
        if (glides && Clock.Now < movedAt + LeastRest || keepsLayout && (place.Y == top || !hasNewTitle)
            && Covered(place, size) <= Covered(best, size) + Bearable * size.X * size.Y)
        {
            helperOnLeft = wasOnLeft;
            return;
        }
        hasNewTitle = false;
        if (best == place)
            return;
        var way = glides ? place + glide - best : default;
        (place, glide, movedAt) = (best, way, Clock.Now);
        this.Tween("glide", GlideTime, t => glide = (1 - t) * way);
    }

    /// <summary>The corner where he hides least of what must stay in sight, or else right above or below one of those things.</summary>
    Vector2 FindPlace(Vector2 room, Vector2 size, float margin, float top, List<Rect> inSight)
    {
        var (left, right) = (margin, room.X - margin - size.X);
        helperOnLeft &= wasLow || inSight.Count > 0;
        taken.Clear();
        The.Hud.AddKeptClear(taken, except: this);
        var toUnits = Matrix3x2.CreateScale(1 / ((Canvas)Parent!).PixelsPerUnit);
        for (var i = 0; i < taken.Count; i++)
            taken[i] = taken[i].Moved(toUnits);
        taken.AddRange(inSight);
        var best = new Vector2(helperOnLeft ? left : right, top);
        var (covered, moved) = (Covered(best, size), 0f);
        foreach (var x in (ReadOnlySpan<float>)[best.X, left, right])
        {
            Try(new(x, top));
            foreach (var area in taken)
            {
                Try(new(x, area.Y - size.Y - EdgeRoom));
                Try(new(x, area.Bottom + EdgeRoom));
            }
        }
        helperOnLeft = best.X == left;
        return best;

        void Try(Vector2 place)
        {
            place.Y = Math.Clamp(place.Y, EdgeRoom, MathF.Max(EdgeRoom, room.Y - size.Y - EdgeRoom));
            var (hides, moves) = (Covered(place, size), MathF.Abs(place.Y - top));
            if (hides + 1 < covered || hides < covered + 1 && moves + 1 < moved)
                (best, covered, moved) = (place, hides, moves);
        }
    }

    float Covered(Vector2 place, Vector2 size)
    {
        var (own, area) = (new Rect(place.X, place.Y, size.X, size.Y), 0f);
        foreach (var thing in taken)
        {
            var common = own.Common(thing);
            area += common.Width * common.Height;
        }
        return area;
    }
}
