using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows the story: a picture, the stitched paper with two lines of text, the button, and a dot for each page.</summary>
public sealed class StoryBook : Canvas
{
    const double FadeTime = 0.3;
    const string Paper = "Paper";
    const float PaperHeight = 120; // below the drawings
    const float LeastZoom = 1.004f; // hides the soft edges of the drawings
    const float MostZoomForWidth = 1.45f, MostZoomForHeight = 1.14f; // more would cut off important parts

    readonly Element pictures, page;
    readonly StoryPicture paper = new(Paper) { Anchor = Anchor.Bottom };
    readonly Label title, body;
    readonly StationButton next;
    readonly Element[] passed = new Element[StoryPages.All.Length];
    readonly IconView sun = new("Sun");
    StoryPicture? picture;

    public StoryBook(StationOnboardingVoice voice, Action turn) : base("Story")
    {
        Level = CanvasLevels.Story;
        Whole = true;
        Reference = StoryPicture.PageSize;
        Hit = Hit.Shield;
        Add(new Panel(new(0, new Coat(0, "#FFE9B8"))) { Margin = -2 });
        pictures = Add(new Element { Anchor = Anchor.Top, Clips = true });
        Add(paper);
        page = Add(new Element { Anchor = Anchor.Bottom, Size = Reference });

        var words = StationUITheme.Text(TextRole.Title, size: 34) with { Lines = 1 };
        title = page.Add(new Label("", words)).Put(64, 604, 880, 50);
        words = StationUITheme.Text(TextRole.Body, size: 28) with { Lines = 1 };
        body = page.Add(new Label("", words with { Colour = StationUITheme.FadedInk })).Put(64, 652, 880, 44);
        next = page.Add(new StationButton("", Style.Buy, turn) { Name = "Next", Key = StoryArea.NextPage }).Put(986, 590, 236, 76);
        next.AddAfterText(new Chevron(Colour.White) { Width = 30 });
        Add(new Element { Anchor = Anchor.TopRight, Offset = new(-50, 20), Size = new(30), Content = { new VoiceButton(voice) } });

        for (var i = 0; i < passed.Length; i++)
        {
            var dot = page.Add(new Panel(new(7, new Coat(0, "#E6CB9A")))).Put(DotAt(i) - 7, 687, 14, 14);
            passed[i] = dot.Add(new Panel(new(7, new Coat(0, "#F3A517"))));
        }
        page.Add(sun);
        Add(new EachFrame(FillWindow));
    }

    public static IEnumerable<string> Files => StoryPages.All.Select(page => page.Picture).Append(Paper).Select(StoryPicture.FileOf);

    static float DotAt(int index) => 1014 + 36 * index;

    /// <summary>In a wider or higher window, the drawings grow up to their limit, and the paper takes the rest.</summary>
    void FillWindow()
    {
        var room = App.Size / PixelsPerUnit - new Vector2(0, PaperHeight);
        var drawn = Reference - new Vector2(0, PaperHeight);
        var zoom = Math.Max(Math.Min(room.X / drawn.X, MostZoomForWidth), Math.Min(room.Y / drawn.Y, MostZoomForHeight));
        pictures.Size = Vector2.Min(room, drawn * zoom);
        paper.Scale = new(room.X / drawn.X, 1, 1);
        paper.Offset = new(0, pictures.Height - room.Y);
        page.Offset = paper.Offset / 2;
        foreach (var child in pictures.Children)
        {
            var drawing = (StoryPicture)child;
            drawing.Zoom = zoom * LeastZoom;
            drawing.Offset = new(0, (pictures.Height - drawn.Y * drawing.Zoom) * drawing.Focus);
        }
    }

    public void Show(int index)
    {
        var (shown, isLast) = (StoryPages.All[index], index == StoryPages.All.Length - 1);
        var before = picture;
        var now = picture = pictures.Add(
            new StoryPicture(shown.Picture, shown.Writings) { Anchor = Anchor.Top, Hinge = new(0.5f, 0), Focus = shown.Focus });
        title.Text = shown.Words.Title;
        body.Text = shown.Words.Body;
        next.Text = isLast ? "Let's go!" : "Next";
        foreach (var line in (Label[])[title, body])
            line.Style = line.Style with { Across = StoryPages.LineBegins };
        for (var i = 0; i < passed.Length; i++)
            passed[i].Active = i < index;
        sun.Put(DotAt(index) - 16, 678, 32, 32);
        if (!isLast)
            Game.App.Assets.Preload([StoryPicture.FileOf(StoryPages.All[index + 1].Picture)]);
        if (before == null)
            return;

        now.Opacity = title.Opacity = body.Opacity = 0;
        now.Tween("fade", FadeTime, t => now.Opacity = t).Then(() =>
        {
            before.Destroy();
            App.Assets.Forget([StoryPicture.FileOf(StoryPages.All[index - 1].Picture)]);
        });
        title.Tween("fade", FadeTime, t => title.Opacity = t);
        body.Tween("fade", FadeTime, t => body.Opacity = t).Wait(FadeTime);
        sun.Tween("pop", FadeTime, t => sun.Zoom = Geometry.Lerp(0.5f, 1, t)).Ease(Ease.BackOut);
    }

    /// <summary>Fades out and removes the story.</summary>
    public void Close()
    {
        Hit = Hit.BranchThrough;
        this.Tween("fade", FadeTime, t => Opacity = 1 - t).Then(Destroy);
    }
}
