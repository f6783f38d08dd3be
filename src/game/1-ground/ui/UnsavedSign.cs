using Tollaven.Engine;

namespace Tollaven;

/// <summary>A sign at the edge of the screen, above everything else, for as long as the game can't be saved.</summary>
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
        // This place is free in every view: between the casino tables' chips in the corner and the delivery cards, and next to the tablet.
        Add(new Element
        {
            Anchor = Anchor.BottomLeft,
            Offset = new(8, -176),
            Size = new(138, 66),
            Content = { new Label("NOT SAVED", words) { Margin = new(10, 6, 10, 9) } },
        }.On(Style.Close));
    }
}
