/*
 * Builds the player's node tree: the body and controller sit on the root, and the view hangs on a
 * child node at eye height.
 */
using Tollaven.Engine;

namespace Tollaven;

public static class PlayerFactory
{
    const float EyeHeight = 2.1f;
    const float Radius = 0.5f;

    /// <summary>The player: a capsule that turns, an eye that nods.</summary>
    public static Node Make(Spot start)
    {
        var player = new Node("Player") { Tag = "Player", Layer = Layers.Player }.At(start.Place, start.Yaw);
        var eye = player.Add(new Node("Camera target") { Position = new(0, EyeHeight, 0), Layer = Layers.Player });
        eye.Add(new View { Angle = 52 });
        var body = player.Add(new Character(Radius, EyeHeight + 0.2f));
        // Body and eye have to exist first, because the controller takes both, and
        // SimulationPlayer in turn takes body and controller.
        var controller = player.Add(new FirstPersonController(body, eye));
        player.Add(new SimulationPlayer(body, controller));
        player.Add(new MouseCapture());
        return player;
    }
}
