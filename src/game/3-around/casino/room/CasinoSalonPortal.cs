using Tollaven.Engine;

namespace Tollaven;

/// <summary>The opening between hall and salon. While the camera can't see it, the room behind it is not drawn.</summary>
public sealed class CasinoSalonPortal(Box salonArea, Box opening) : Component
{
    readonly List<MeshView> salon = [], hall = [];

    public bool ShowsSalon { get; private set; } = true;
    public bool ShowsHall { get; private set; } = true;

    /// <summary>Hides the meshes of this thing together with the room that its centre is in.</summary>
    public void Watch(Node thing) => (salonArea.Contains(Node.ToLocal(thing.SeenBounds().Centre)) ? salon : hall)
        .AddRange(thing.InChildren<MeshView>());

    // This runs at the end of the frame, when the camera no longer moves.
    protected override void AfterLayout()
    {
        var camera = App.Look.Camera;
        var inSalon = salonArea.Contains(Node.ToLocal(camera.Place));
        var seesOpening = camera.Sees(opening.Transformed(Node.World));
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

    // Switches the components off instead of setting Visible, which belongs to the things themselves.
    static void Switch(List<MeshView> room, bool on)
    {
        foreach (var mesh in room)
            mesh.On = on;
    }
}
