using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>The tablet's button for an advert. While none is available, it shows a spinner and the time left.</summary>
public sealed class TabletAdvertButton : TabletButton
{
    static readonly Finish face = BlueFace with { Radius = 19 }, waiting = new(19, new Coat(0, "#E4ECF5"));
    static readonly TextStyle ready = Heavy(28, Colour.White, Align.Centre),
        notReady = Heavy(24, NavInk, Align.Centre) with { EvenDigits = true };

    readonly string text;
    readonly Element play, loadingCircle;
    readonly Label label;

    public TabletAdvertButton(string name, string text, string placement, Action reward) : base(name, face, () => { })
    {
        this.text = text;
        TurnsGrey = false;
        Add(new AdvertOffer(this, placement, reward) { IsCard = true });
        play = new IconView("Video") { Size = new(36) };
        loadingCircle = new Spinner(24, Blue);
        label = new("", ready);
        Add(new Row { Gap = 10, Along = 0.5f, Padding = new(10, 2), Content = { play, loadingCircle, label } });
        Add(new EachFrame(Show));
    }

    void Show()
    {
        Finish = Disabled ? waiting : face;
        play.Active = !Disabled;
        loadingCircle.Active = Disabled && Services.Settings.RewardedAds;
        label.Style = Disabled ? notReady : ready;
        if (!Disabled)
            label.Show(text);
        else if (!Services.Settings.RewardedAds)
            label.Show("UNAVAILABLE");
        else if ((int)Math.Ceiling(RewardedAds.SecondsUntilRewarded) is > 0 and var seconds)
            label.ShowTime(seconds);
        else
            label.Show(text);
    }
}
