using Tollaven.Engine;

namespace Tollaven;

/// <summary>Invisible walls around the part of the town where the player can walk. In the north, the harbour's railings close it.</summary>
public static class StationBounds
{
    const float West = -66.8f, East = 76.7f, South = -110.3f, North = 31;
    const float Bottom = -2, Ground = 0, Top = 8;

    // A car that leaves the town can press the player deep into a wall, and the way out is the shortest one.
    // So a wall must be much thicker than a car is long, or the player comes out on the far side.
    const float Thickness = 12;

    public static Node Make()
    {
        var bounds = new Node("Station bounds") { Layer = Layers.IgnoreRaycast };
        Wall(bounds, West - Thickness, West, South - Thickness, North);
        Wall(bounds, East, East + Thickness, South - Thickness, North);
        Wall(bounds, West - Thickness, East + Thickness, South - Thickness, South);
        return bounds;
    }

    static void Wall(Node bounds, float west, float east, float south, float north)
    {
        Block(Top);
        Block(Ground); // The town's ground ends at the wall. The player stands on this block while a car presses them into it.

        void Block(float top) => bounds.Add(new BoxCollider(new(east - west, top - Bottom, north - south))
        {
            Centre = new((west + east) / 2, (Bottom + top) / 2, (south + north) / 2),
        });
    }
}
