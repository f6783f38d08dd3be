using Tollaven.Engine;
using static Tollaven.TabletShopVisuals;

namespace Tollaven;

/// <summary>A number between a minus and a plus button.</summary>
sealed class TabletStepper : Element
{
    readonly Label totalCountText;

    public TabletStepper(string what, Action less, Action more) : base("Count")
    {
        Add(new TabletButton($"Less {what}", Grey, less) { HitMargin = 8, Content = { Icon("Minus", Ink, 10) } }.Put(0, 0, 36, 36));
        totalCountText = Add(new Label("", Text(24, Ink, Align.Centre))).Put(36, 0, 41, 36);
        Plus = Add(new TabletButton($"More {what}", Grey, more) { HitMargin = 8, Content = { Icon("Plus", Ink, 10) } }.Put(77, 0, 36, 36));
    }

    public Button Plus { get; }

    public void Show(int count) => totalCountText.Show($"{count}");
}
