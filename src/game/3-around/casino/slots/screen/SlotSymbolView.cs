using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>One cell of a reel. It shows a symbol, with a light behind it if it wins, and a ring around it if it is locked.</summary>
public sealed class SlotSymbolView : Element
{
    const float PulseUp = 0.3f, PulseDown = 0.5f, PulseRest = 0.35f;

    static readonly Colour ringColour = new(0.45f, 0.9f, 0.85f);

    readonly PictureView light, icon;
    readonly Shape lockRing;
    readonly Element art;
    Tween? pulse;

    public SlotSymbolView() : base("Cell")
    {
        light = Add(new PictureView(CozySlotArt.Get("win_light")) { Margin = 2, Opacity = 0 });
        lockRing = Add(new Shape(DrawRing) { Opacity = 0 });
        art = Add(new Element { Margin = new(7.6f, 6.9f) });
        icon = art.Add(new PictureView());
    }

    public SlotSymbolDefinition? CurrentSymbol { get; private set; }
    public bool IsLocked { get; private set; }
    public bool IsWinHighlighted => pulse is { IsDone: false };

    public void SetSymbol(SlotSymbolDefinition? symbol)
    {
        CurrentSymbol = symbol;
        icon.Picture = symbol == null ? null : CozySlotArt.Of(symbol, coinsAsCash: CasinoWelcomeSpins.IsActive);
        icon.Zoom = symbol is { IsMoney: true } ? 0.98f : 1.02f;
    }

    public void SetLocked(bool locked)
    {
        if (locked == IsLocked)
            return;
        IsLocked = locked;
        if (!locked)
        {
            lockRing.Rest(opacity: 0);
            return;
        }
        art.Pop(1.08f, 0.12, 0.26);
        lockRing.FadeFrom(1, 0.4f, 0.55, Ease.SineOut);
        light.FadeFrom(1, 0, 0.55, Ease.SineOut);
    }

    public void SetWinHighlighted(bool on)
    {
        if (on)
        {
            light.FadeFrom(0, 1, 0.15);
            pulse = art.Tween("scale", PulseUp + PulseDown + PulseRest, Pulse).Ease(Ease.Linear).Repeat();
        }
        else if (IsWinHighlighted)
        {
            art.Rest();
            light.Rest(opacity: 0);
        }
    }

    void Pulse(float share)
    {
        var time = share * (PulseUp + PulseDown + PulseRest);
        var swell = time < PulseUp ? Ease.SineOut.At(time / PulseUp) : 1 - Ease.SineInOut.At(MathF.Min((time - PulseUp) / PulseDown, 1));
        art.Zoom = 1 + 0.06f * swell;
    }

    static void DrawRing(Pen pen, Vector2 size)
    {
        foreach (var (width, opacity) in (ReadOnlySpan<(float, float)>)[(16, 0.16f), (10, 0.28f), (4, 0.8f)])
            pen.Ring(size / 2, size.Y * 0.45f, width, ringColour.Fade(opacity), ringColour.Fade(opacity));
    }
}
