using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The helper and what he says, in an upper corner where he covers nothing that he points at.</summary>
public sealed class HelperPanel : Element
{
    const float WidthShare = 0.38f, MostWidth = 640, WideHeight = 180, SideMargin = 32, TopGap = 110, FootGap = 60;
    const float NarrowHeight = 380, LeastWidth = 330; // beside a window he stands above his words
    const float VoiceButtonRoom = 14; // it stands out over his corner
    const double Lingers = 0.15; // between two steps he does not flicker
    static readonly Edges aroundTarget = new(-48, -48, -48, -140);
    static readonly Finish sun = new(22, new(0, "#F4B93C", "#E9A227"), new(2, "#FFE58A", "#FFCE4E"));
    static readonly TextStyle oneLine =
        StationUITheme.Text(TextRole.Title, size: 30) with { Colour = StationUITheme.Teal, Across = Align.Start, LeastSize = 19 };
    static readonly TextStyle besideHim = oneLine with { Wrap = true, Lines = 4 };

    readonly Panel backdrop;
    readonly HelperPortrait portrait;
    readonly Label title;
    readonly HelperWords body;
    bool speaks, helperOnLeft, wasLow;
    double spokeAt = double.MinValue;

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
        (speaks, title.Text, body.Text) = (true, heading, words);
    }

    public void Hush() => speaks = false;

    /// <summary>The player did as he was told.</summary>
    public void Cheer() => portrait.Cheer();

    /// <summary>Once a frame. Both are in the canvas's measure.</summary>
    /// <param name="isLow">He stands at the foot of the screen: a window or a counter has all that matters above.</param>
    public void Show(Rect? target, Rect? window, bool isLow)
    {
        if (speaks)
            spokeAt = Clock.Now;
        Active = Clock.Now < spokeAt + Lingers;
        if (!speaks)
            return;

        var room = ((Element)Parent!).Bounds.Size;
        var size = new Vector2(MathF.Min(WidthShare * room.X, MostWidth), WideHeight);
        if (window?.X - 2 * SideMargin is { } beside and >= LeastWidth && beside < size.X)
            size = new(beside, NarrowHeight);
        helperOnLeft |= isLow && !wasLow; // off the cart
        wasLow = isLow;
        if (window == null && !isLow)
            room.X = RoomBesideLaunchers(room.X);
        var place = FindPlace(room, size, isLow ? room.Y - size.Y - FootGap : TopGap, target?.Inside(aroundTarget));
        this.Put(place.X, place.Y, size.X, size.Y);

        backdrop.Put(10, 10, 150, 160);
        portrait.Put(5, -30, 160, 200);
        title.Style = size.Y > WideHeight ? besideHim : oneLine;
        if (size.Y > WideHeight)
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

    /// <summary>Once others stand on top of the shop's launcher, they reach up to him.</summary>
    float RoomBesideLaunchers(float width) => The.Hud.offer.IsVisible || The.Hud.harbour.IsVisible
        ? The.Hud.shop.OnScreen.X / ((Canvas)Parent!).PixelsPerUnit - VoiceButtonRoom
        : width;

    /// <summary>How much of the next task's pill he would hide from there.</summary>
    float TaskCovered(Rect place)
    {
        if (The.Hud.taskPlace.Children is not [GameTaskCornerPanel { Pill: { IsVisible: true } pill }])
            return 0;
        var both = place.Common(pill.OnScreen.Moved(Matrix3x2.CreateScale(1 / ((Canvas)Parent!).PixelsPerUnit)));
        return both.Width * both.Height;
    }

    Vector2 FindPlace(Vector2 room, Vector2 size, float top, Rect? avoided)
    {
        var (left, right) = (SideMargin, room.X - SideMargin - size.X);
        if (avoided is not { } area)
        {
            helperOnLeft &= wasLow;
            return new(helperOnLeft ? left : right, top);
        }
        var (onLeft, onRight) = (Covered(left, top) + TaskCovered(new(left, top, size.X, size.Y)), Covered(right, top));
        if (helperOnLeft ? onRight + 1 < onLeft : onLeft + 1 < onRight)
            helperOnLeft = !helperOnLeft;
        var (x, y) = (helperOnLeft ? left : right, top);
        foreach (var wanted in (ReadOnlySpan<float>)[area.Y - size.Y, area.Bottom])
        {
            var other = Math.Clamp(wanted, 0, MathF.Max(0, room.Y - size.Y));
            if (Covered(x, other) < Covered(x, y))
                y = other;
        }
        return new(x, y);

        float Covered(float x, float y) => new Rect(x, y, size.X, size.Y).Common(area) is var both ? both.Width * both.Height : 0;
    }
}
