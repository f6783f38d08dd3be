using Tollaven.Engine;

namespace Tollaven;

/// <summary>One of the theme's icons. It fills its place, because transparent edges of the picture are ignored.</summary>
public sealed class IconView : PictureView
{
    public IconView(string name) : base(StationUITheme.Icon(name)) => Sizing = Sizing.Visible;
}
