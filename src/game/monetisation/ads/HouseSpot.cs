/*
 * Plays one advert in a window of its own. The constructor lays out picture, slogan, meter and
 * status line, Opened starts Play, and Play counts down once a second before it calls the action
 * its maker handed in.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>One shop of the town and what it has to say.</summary>
sealed record Advert(string Shop, string Slogan, string Picture, Colour Top, Colour Foot);

/// <summary>A spot over everything. It pays when its time is up; who closes it before gets nothing.</summary>
sealed class HouseSpot : StationWindow
{
    const int Length = 20; // seconds

    readonly Action earned;
    readonly Label status;
    readonly Meter passed;

    public HouseSpot(Advert advert, Action earned) : base("house_spot", advert.Shop, new(1180, 800))
    {
        this.earned = earned;
        Level = CanvasLevels.Covers;
        var scene = Content.Add(new Sunburst(advert.Top, advert.Foot, 30) { Grow = 1 });
        scene.Add(new PictureView(Game.App.Assets.Picture(advert.Picture)) { Margin = 36, Sizing = Sizing.Visible });
        Content.Add(new Label(advert.Slogan, StationUITheme.Text(TextRole.Title, size: 42) with { Wrap = true, Lines = 2 })
        { Height = 110 });
        passed = Content.Add(new Meter(Meter.Filler.Green, onPaper: true) { Height = 22 });
        status = Content.Add(new Label("", StationUITheme.Text(TextRole.Body)) { Height = 44 });
    }

    protected override void Opened() => Run(Play());

    IEnumerator<Wait> Play()
    {
        for (var left = Length; left > 0; left--)
        {
            status.Text = $"Your reward in {left}";
            // With 20 left this gives 0, with 1 left 0.95; the full meter is set after the loop.
            // Without the cast, whole-number division would fill it as soon as 19 are left.
            passed.Share = 1 - (float)left / Length;
            yield return Wait.Seconds(1);
        }
        passed.Share = 1;
        status.Text = "Thanks for watching! The reward is yours.";
        SoundManager.PlayEffect(Sounds.paymentChime);
        // Comes last, so the reward is called only after the whole countdown has run.
        earned();
    }
}
