using Tollaven.Engine;

namespace Tollaven;

/// <summary>A dark card that tells players what they don't have enough of, such as chips. Clicks pass through it.</summary>
public sealed class SlotInsufficientChipsNotice : Canvas
{
    const float ShopDelay = 1.5f;
    const float Fade = 0.12f;

    static readonly Finish
        face = new(28, new(0, "#140B0380") { Down = 7, Softness = 14 }, new(0, "#FFC457"), new(4, "#4A2419", "#36180F")),
        badge = new(17, new(0, "#140B0359") { Down = 2 }, new(0, "#FFF0AD"), new(2, "#FFC94D")),
        track = new(2.5f, new Coat(0, "#FFCC6629")),
        filling = new(2.5f, new Coat(0, "#FFD46E"));

    readonly Element card, chipIcon, fill;
    readonly Label message;
    Routine? motion;

    public SlotInsufficientChipsNotice(string name, string icon, string title) : base(name)
    {
        Level = CanvasLevels.Notices;
        Reference = new(1536, 864);
        Whole = true;
        Hit = Hit.BranchThrough;
        Active = false;
        card = Add(new Panel(face, "Notice card") { Anchor = Anchor.Centre, Size = new(600, 164) });
        chipIcon = card.Add(new IconView(icon)).Put(22, 24, 104, 104);
        card.Add(new Panel(badge)).Put(94, 94, 34, 34).Add(new Label("!", Words(28, "#631F0E")));
        var words = card.Add(new Column { Along = 0.5f }).Put(157, 0, 408, 164);
        words.Add(new Label(title, Words(38, "#FFF7D6")) { Height = 54 });
        message = words.Add(new Label("", Words(24, "#FFC966")) { Height = 40 });
        var progress = words.Add(new Panel(track) { Size = new(386, 5), Margin = new(0, 14, 0, 0) });
        fill = progress.Add(new Panel(filling));
    }

    static TextStyle Words(float size, Colour colour) => new(StationUITheme.TitleFont, size) { Colour = colour, LeastSize = size * 0.6f };

    public bool IsPlaying => Active;

    /// <summary>
    /// Shows the card and a progress bar, and then opens the shop. If this is called again meanwhile, only the last shop opens.
    /// </summary>
    public void Play(string text, Action openShop)
    {
        motion?.Stop();
        (message.Text, Active) = (text, true);
        motion = Run(Show(openShop));
    }

    public void Cancel() => Active = false;

    IEnumerator<Wait> Show(Action openShop)
    {
        for (var time = 0f; time < ShopDelay; time += Clock.Delta)
        {
            float Share(float from, float seconds) => Math.Clamp((time - from) / seconds, 0, 1);
            Opacity = Share(0, Fade) - Share(ShopDelay - Fade, Fade);
            card.Position = new(0, 14 * (1 - Ease.CubicOut.At(Share(0, 0.26f))), 0);
            card.Zoom = Geometry.Lerp(0.86f, 1, Ease.BackOut.At(Share(0, 0.3f)));
            // The icon turns from side to side, like somebody who shakes their head.
            chipIcon.Angle = 12 - 21 * Ease.SineOut.At(Share(0.04f, 0.15f))
                + 14 * Ease.SineInOut.At(Share(0.19f, 0.13f))
                - 5 * Ease.SineOut.At(Share(0.32f, 0.18f));
            fill.Anchor = new(0, 0, MathF.Max(time / ShopDelay, 0.01f), 1);
            yield return Wait.Frame;
        }
        Active = false;
        openShop();
    }
}
