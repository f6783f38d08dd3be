using Tollaven.Engine;

namespace Tollaven;

/// <summary>Hall and salon meet in one opening. While that is out of view, the room behind it is not drawn.</summary>
public sealed class CasinoSalonPortal(Box salonArea, Box opening) : Component
{
    readonly List<MeshView> salon = [], hall = [];

    public bool ShowsSalon { get; private set; } = true;
    public bool ShowsHall { get; private set; } = true;

    /// <summary>All that this thing shows belongs to the room in which its middle lies.</summary>
    public void Watch(Node thing) => (salonArea.Holds(Node.ToLocal(thing.SeenBounds().Centre)) ? salon : hall)
        .AddRange(thing.InChildren<MeshView>());

    // Last in the frame, when every camera has come to rest.
    protected override void AfterLayout()
    {
        var camera = App.Look.Camera;
        var inSalon = salonArea.Holds(Node.ToLocal(camera.Place));
        var seesOpening = camera.Sees(opening.Moved(Node.World));
        Show(inSalon || seesOpening, !inSalon || seesOpening);
    }

    void Show(bool showsSalon, bool showsHall)
    {
        if (showsSalon != ShowsSalon)
            Switch(salon, showsSalon);
        if (showsHall != ShowsHall)
            Switch(hall, showsHall);
        (ShowsSalon, ShowsHall) = (showsSalon, showsHall);
    }

    // By their switch, so that whether they are visible stays their owners' business.
    static void Switch(List<MeshView> room, bool on)
    {
        foreach (var mesh in room)
            mesh.On = on;
    }
}
