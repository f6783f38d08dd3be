/*
 * Shows the story one page at a time on a canvas of its own. The constructor builds the paper,
 * labels, button and dots once; Show then swaps the picture and words, and Close fades everything
 * out and destroys it. The button only calls turn, so the caller keeps count of the pages. It must
 * go forward one page at a time, because Show releases the picture of index - 1.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The story on the screen: a picture, the stitched paper with its words, the button, and a dot for each page.</summary>
public sealed class StoryBook : Canvas
{
    const double FadeTime = 0.3;
    const string Paper = "Paper";

    readonly Element pictures;
    readonly Label title, body;
    readonly StationButton next;
    readonly Element[] passed = new Element[StoryPages.All.Length];
    readonly IconView sun = new("Sun");
    /// <summary>
    /// Null until the first Show, which is how Show knows that there is nothing to fade from.
    /// </summary>
    StoryPicture? picture;

    public StoryBook(StationOnboardingVoice voice, Action turn) : base("Story")
    {
        (Level, Whole, Reference, Hit) = (CanvasLevels.Story, true, new(1280, 720), Hit.Shield);
        Add(new Panel(new(0, new Coat(0, "#2A1440"))) { Margin = -2 });
        var page = Add(new Element { Anchor = Anchor.Centre, Size = Reference, Clips = true });
        // Later pictures are added inside this element, so they keep its place among the page's
        // children instead of landing after the labels and the button.
        pictures = page.Add(new Element { Zoom = 1.004f }); // their soft edges stay out of sight
        page.Add(new StoryPicture(Paper));

        var words = StationUITheme.Text(StationUITheme.TextRole.Title, size: 34) with { Across = Align.Start, Lines = 1 };
        title = page.Add(new Label("", words)).Put(64, 604, 880, 50);
        words = StationUITheme.Text(StationUITheme.TextRole.Body, size: 28) with { Across = Align.Start, Lines = 1 };
        body = page.Add(new Label("", words with { Colour = StationUITheme.FadedInk })).Put(64, 652, 890, 44);
        next = page.Add(new StationButton("", Style.Buy, turn) { Name = "Next", Key = StoryArea.NextPage }).Put(986, 590, 236, 76);
        page.Add(new Element { Content = { new VoiceButton(voice) } }).Put(1200, 20, 30, 30);

        for (var i = 0; i < passed.Length; i++)
        {
            var dot = page.Add(new Panel(new(7, new Coat(0, "#E6CB9A")))).Put(DotAt(i) - 7, 687, 14, 14);
            passed[i] = dot.Add(new Panel(new(7, new Coat(0, "#F3A517"))));
        }
        page.Add(sun);
    }

    public static IEnumerable<string> Files => StoryPages.All.Select(page => page.Picture).Append(Paper).Select(StoryPicture.FileOf);

    /// <summary>
    /// The middle of a dot: 1014 for the first page, 1086 for the third. Callers subtract half
    /// their own width, 7 for a dot and 16 for the sun, so both are centred there.
    /// </summary>
    static float DotAt(int index) => 1014 + 36 * index;

    public void Show(int index)
    {
        // The index must lie within StoryPages.All, or the lookup throws.
        var (page, isLast) = (StoryPages.All[index], index == StoryPages.All.Length - 1);
        var (before, now) = (picture, pictures.Add(new StoryPicture(page.Picture, page.Writings)));
        picture = now;
        (title.Text, body.Text, next.Text) = (page.Words.Title, page.Words.Body, isLast ? "Let's go!" : "Next");
        // On index 2 the first two dots are filled, and the sun sits on the third.
        for (var i = 0; i < passed.Length; i++)
            passed[i].Active = i < index;
        sun.Put(DotAt(index) - 16, 678, 32, 32);
        // Asked for one page ahead, so that the next picture can load while this one is being
        // read.
        if (!isLast)
            Game.App.Assets.Preload([StoryPicture.FileOf(StoryPages.All[index + 1].Picture)]);
        // The first page has no predecessor and appears at once, without a fade.
        if (before == null)
            return;

        now.Opacity = title.Opacity = body.Opacity = 0;
        // The old picture stays beneath until the new one is opaque, so no gap shows between them.
        // Its file is forgotten only after the picture that uses it is destroyed.
        now.Tween("fade", FadeTime, t => now.Opacity = t).Then(() =>
        {
            before.Destroy();
            App.Assets.Forget([StoryPicture.FileOf(StoryPages.All[index - 1].Picture)]);
        });
        title.Tween("fade", FadeTime, t => title.Opacity = t);
        body.Tween("fade", FadeTime, t => body.Opacity = t).Wait(FadeTime);
        sun.Tween("pop", FadeTime, t => sun.Zoom = Geometry.Lerp(0.5f, 1, t)).Ease(Ease.BackOut);
    }

    /// <summary>Gives way to the station, and is gone.</summary>
    public void Close()
    {
        // Set before the fade and not after it, so the book gives up its shield as soon as it
        // starts to vanish.
        Hit = Hit.BranchThrough;
        this.Tween("fade", FadeTime, t => Opacity = 1 - t).Then(Destroy);
    }
}
