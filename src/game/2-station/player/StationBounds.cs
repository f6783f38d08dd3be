using Tollaven.Engine;

namespace Tollaven;

/// <summary>Invisible walls where the town goes on without the player. The harbour's own rails close the north.</summary>
public static class StationBounds
{
    const float West = -66.8f, East = 76.7f, South = -110.3f, North = 31;
    const float Thickness = 1, Bottom = -2, Top = 8;

    public static Node Make()
    {
        var bounds = new Node("Station bounds") { Layer = Layers.IgnoreRaycast };
        Wall(bounds, West - Thickness, West, South - Thickness, North);
        Wall(bounds, East, East + Thickness, South - Thickness, North);
        Wall(bounds, West - Thickness, East + Thickness, South - Thickness, South);
        return bounds;
    }

    static void Wall(Node bounds, float west, float east, float south, float north) =>
        bounds.Add(new BoxCollider(new(east - west, Top - Bottom, north - south))
        {
            Centre = new((west + east) / 2, (Bottom + Top) / 2, (south + north) / 2),
        });
}
