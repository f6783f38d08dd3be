using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows below the reels how many respins are left.</summary>
public sealed class RespinCounterUI : Element
{
    readonly Label countText;

    public RespinCounterUI() : base("Respins")
    {
        Active = false;
        Add(new PictureView(CozySlotArt.Get("lettered_respins"))).Put(0, 0, 180, 40);
        var plate = Add(CozySlotArt.Card()).Put(182, 0, 48, 40);
        countText = plate.Add(new Label("", new(StationUITheme.TitleFont, 26) { Colour = new(0.43f, 0.19f, 0.07f) }, "Respins left"));
    }

    public void Show(int respinsRemaining)
    {
        var wasShown = Active;
        Active = true;
        if (!wasShown)
            this.FadeFrom(0, 1, 0.18, Ease.SineOut);
        if (countText.Show(respinsRemaining.ToString().AsSpan()) || !wasShown)
            countText.ZoomFrom(0.96f, 1, 0.2, Ease.CubicOut);
    }

    public void Hide() => Active = false;
}
