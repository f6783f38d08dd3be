using Tollaven.Engine;

namespace Tollaven;

/// <summary>A surface of the theme, for windows, cards and buttons.</summary>
public sealed class StationUISurface(StationUISurface.Style style, float radius = 0)
    : Panel(StationUITheme.Finish(style, radius), "Surface")
{
    public enum Style { Window, Card, Header, Buy, Secondary, Close, Tab, Selected, Dark, Row, Well }
}
