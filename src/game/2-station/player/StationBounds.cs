using Tollaven.Engine;

namespace Tollaven;

/// <summary>Invisible walls around the part of the town where the player can walk. In the north, the harbour's railings close it.</summary>
public static class StationBounds
{
    const float Ground = 0;

    // A car that leaves the town can press the player deep into a wall. The physics then move them out by the shortest way.
    // So a wall must be much thicker than a car is long, or the player comes out on the far side.
    const float Thickness = 12;

    public static Node Make(SitePlan plan)
    {
        var (least, most) = plan.Area("player-bounds");
        var bounds = new Node("Station bounds") { Layer = Layers.IgnoreRaycast };
        Wall(least.X - Thickness, least.X, least.Z - Thickness, most.Z);
        Wall(most.X, most.X + Thickness, least.Z - Thickness, most.Z);
        Wall(least.X - Thickness, most.X + Thickness, least.Z - Thickness, least.Z);
        return bounds;

        void Wall(float west, float east, float south, float north)
        {
            Block(most.Y);
            Block(Ground); // The town's ground ends at the wall. The player stands on this block while a car presses them into it.

            void Block(float top) => bounds.Add(new BoxCollider(new(east - west, top - least.Y, north - south))
            {
                Centre = new((west + east) / 2, (least.Y + top) / 2, (south + north) / 2),
            });
        }
    }
}
