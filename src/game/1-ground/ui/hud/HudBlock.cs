using Tollaven.Engine;

namespace Tollaven;

/// <summary>An icon on a ribbon, with a text or a meter. It is hidden until it has something to show.</summary>
public abstract class HudBlock : Element
{
    protected HudBlock(string name, float width, float height, float from) : base(name)
    {
        Size = new(width, height);
        Active = false;
        Add(new HudBanner().Put(from, 7, width - from, 58));
    }

    protected Label Text(float x, float y, float width, float height, float size, Colour colour, Align across = Align.Start) =>
        Add(new Label("", StationUITheme.Hud(size, colour, across))).Put(x, y, width, height);

    protected PictureView Icon(string name, float x, float y, float width, float height) =>
        Add(new IconView(name)).Put(x, y, width, height);
}
