using Tollaven.Engine;

namespace Tollaven;

/// <summary>Stands in a corner, over everything, for as long as the disk takes nothing.</summary>
sealed class UnsavedSign : Canvas
{
    public UnsavedSign() : base("Unsaved sign")
    {
        (Level, Whole, Reference, Hit, Active) = (CanvasLevels.Toasts, true, StationUITheme.HudSize, Hit.BranchThrough, false);
        Add(new Row
        {
            Anchor = Anchor.BottomLeft,
            Offset = new(16, -16),
            Height = 52,
            Padding = new(22, 4, 22, 8),
            Content = { new Label("NOT SAVED", StationUITheme.TextOn(Style.Close, 24)) },
        }.On(Style.Close));
    }
}
