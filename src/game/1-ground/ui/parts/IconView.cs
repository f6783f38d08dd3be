using Tollaven.Engine;

namespace Tollaven;

/// <summary>One of the theme's icons. What is visible of it fills its place, however the picture is cut.</summary>
public sealed class IconView : PictureView
{
    public IconView(string name) : base(StationUITheme.Icon(name)) => Sizing = Sizing.Visible;
}
