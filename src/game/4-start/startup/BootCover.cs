using Tollaven.Engine;

namespace Tollaven;

/// <summary>The loading screen: a painted station, the game's name and a progress bar.</summary>
public sealed class BootCover : Canvas
{
    static readonly Finish
        frame = new(46, new(0, "#06243A80") { Down = 10, Softness = 22 }, new(0, "#04101A") { Down = 6 },
            new(0, "#8FC4DA", "#1B4258"), new(4, "#2A5F7A", "#0D2C40"), new(18, "#06141F", "#4A7E96")),
        fill = new(24, new(0, "#FFE694", "#F59A12"), new(4, "#FFFFFF8C", "#FFFFFF0D")
        {
            Sides = new(12, 2, 12, 0),
            MostHeight = 12,
            Radius = 6,
        });

    readonly Panel bar;
    readonly Label status;

    public BootCover() : base("Loading cover")
    {
        Level = CanvasLevels.Covers;
        Whole = true;
        Hit = Hit.Shield;
        Add(new PictureView(Game.App.Assets.Picture("Loading")) { Sizing = Sizing.Cover });
        Add(new PictureView(Game.App.Assets.Picture("Logo")) { Anchor = Anchor.Top, Size = new(1280, 320), Offset = new(0, 96) });
        var track = Add(new Panel(frame) { Anchor = Anchor.Bottom, Size = new(960, 92), Offset = new(0, -42) });
        bar = new Panel(fill) { Margin = 4 };
        track.Add(new Element { Margin = 18, Content = { bar } });
        status = track.Add(new Label("", StationUITheme.Text(TextRole.Action, light: true, size: 32))
        { Margin = new(40, 0), Verbatim = true });
    }

    public void Show(float progress, string label, bool number = true)
    {
        bar.Anchor = new(0, 0, MathF.Max(progress, 0.06f), 1);
        label = Loc.T(label);
        status.Text = number ? BootGame.Status(progress, label) : label;
    }
}
