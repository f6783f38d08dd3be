using Tollaven.Engine;

namespace Tollaven;

enum VisitorMove { Hopping, Sailing, Leaping }

/// <summary>An advert for one of the town's shops.</summary>
sealed record Advert(string Shop, string Slogan, string Picture, Colour Top, Colour Foot, string Visitor, VisitorMove Motion);

/// <summary>
/// Shows adverts for the town's shops, one after the other. The player gets the reward if the window stays open until the end.
/// An advert without a reward closes automatically.
/// </summary>
sealed class AdvertWindow : StationWindow
{
    const int SecondsPerShop = 5;

    readonly Action? earned;
    readonly Advert[] adverts;
    readonly Element stage;
    readonly Label slogan, status;
    readonly Meter passed;

    public AdvertWindow(Advert[] adverts, Action? earned) : base("house_advert", adverts[0].Shop, new(1180, 800))
    {
        this.adverts = adverts;
        this.earned = earned;
        Level = CanvasLevels.Covers;
        stage = Content.Add(new Element("Stage") { Grow = 1 });
        slogan = Content.Add(new Label("", StationUITheme.Text(TextRole.Title, size: 42) with { Wrap = true, Lines = 2 })
        { Height = 110 });
        passed = Content.Add(new Meter(Meter.Filler.Green, onPaper: true) { Height = 22 });
        status = Content.Add(new Label("", StationUITheme.Text(TextRole.Body)) { Height = 44 });
    }

    protected override void Opened() => Run(Play());

    /// <summary>Fades the advert in over the previous one.</summary>
    void Show(Advert advert)
    {
        var before = stage.Children.FirstOrDefault();
        var scene = stage.Add(new AdvertScene(advert) { Opacity = 0 });
        scene.Tween("fade", 0.4, t => scene.Opacity = t).Then(() => before?.Destroy());
        Title!.Text = advert.Shop;
        slogan.Text = advert.Slogan;
    }

    IEnumerator<Wait> Play()
    {
        var length = adverts.Length * SecondsPerShop;
        for (var left = length; left > 0; left--)
        {
            if (Math.DivRem(length - left, SecondsPerShop) is (var number, 0))
                Show(adverts[number]);
            status.Text = earned == null ? $"Back to your station in {left}" : $"Your reward in {left}";
            passed.Share = 1 - (float)left / length;
            yield return Wait.Seconds(1);
        }
        if (earned == null)
        {
            Close();
            yield break;
        }
        passed.Share = 1;
        status.Text = "Thanks for watching! The reward is yours.";
        SoundManager.PlayEffect(Sounds.paymentChime);
        earned();
    }
}
