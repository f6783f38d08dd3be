using Tollaven.Engine;

namespace Tollaven;

/// <summary>Stands at the edge, over everything, for as long as the disk takes nothing.</summary>
sealed class UnsavedSign : Canvas
{
    public UnsavedSign() : base("Unsaved sign")
    {
        Level = CanvasLevels.Toasts;
        Whole = true;
        Reference = StationUITheme.HudSize;
        Hit = Hit.BranchThrough;
        Active = false;
        var words = StationUITheme.TextOn(Style.Close, 22) with { Wrap = true, Lines = 2 };
        // Between the corner, where the casino's tables have their chips, and the cards for deliveries; beside the tablet.
        Add(new Element
        {
            Anchor = Anchor.BottomLeft,
            Offset = new(8, -176),
            Size = new(138, 66),
            Content = { new Label("NOT SAVED", words) { Margin = new(10, 6, 10, 9) } },
        }.On(Style.Close));
    }
}
