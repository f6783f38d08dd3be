/*
 * Dresses the engine's slider for the station UI: the base gets the fill and a round handle, and
 * the constructor puts a track behind them.
 */
using Tollaven.Engine;

namespace Tollaven;

public sealed class StationSlider : Slider
{
    static readonly Finish
        track = new(17, new(0, "#B99F7C", "#FFFCEE"), new(2, "#CDB084", "#E2C796")),
        fill = new(17, new(0, "#0B5FA8", "#0A6FC4"), new(2.5f, "#2CC4FF", "#0A84E8"),
            new(7, "#FFFFFF99", "#FFFFFF0D") { Sides = new(4, 0), MostHeight = 8, Radius = 4 });

    public StationSlider(Action<float>? changed = null) : base(
        new Panel(fill) { Anchor = Anchor.LeftSide, Height = -36 },
        new Element { Anchor = Anchor.Left, Size = new(70), Content = { new StationUISurface(Style.Selected, 35), Middle() } }, "Slider")
    {
        // The fill's height of -36 is relative to this: 70 - 36 = 34, the height of the track.
        // Change the three together.
        Height = 70;
        Add(new Panel(track) { Anchor = new(0, 0.5f, 1, 0.5f), Height = 34 }).Order = 0;
        if (changed != null)
            Changed.Add(changed);
    }

    static Panel Middle() => new(new(12, new Coat(0, "#FFFAE7", "#FFEAC0"))) { Anchor = Anchor.Centre, Size = new(24) };
}
