using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Lets the player bet on the felt: the mouse aims at an area, and a click puts a chip there. Keys do the same, also in the bet view.
/// </summary>
public sealed class RouletteTableInput : Control
{
    const float Drag = 16; // pixels

    public static readonly (string Action, Vector2 Way)[] Steps =
    [
        ("area above", Vector2.UnitY), ("area to the left", -Vector2.UnitX),
        ("area below", -Vector2.UnitY), ("area to the right", Vector2.UnitX),
    ];

    readonly RouletteGame game;
    RouletteBets.Area chosen = RouletteBets.Find(17)!;
    bool byKeys;
    Vector2 pressedAt, mouse;

    public RouletteTableInput(RouletteGame game) : base("Table touch surface")
    {
        this.game = game;
        Add(new EachFrame(Aim));
    }

    protected override void Pressed(Pointer pointer) => pressedAt = pointer.Place;

    protected override void Released(Pointer pointer, bool over, bool lost)
    {
        if (over && !lost && Vector2.Distance(pressedAt, pointer.Place) < Drag && game.Print.AreaAt(pointer.Place) is { } area)
            game.BetOnArea(area);
    }

    void Aim()
    {
        foreach (var pointer in App.Input.Pointers)
        {
            if (pointer.Id == Pointer.Mouse && pointer.Place != mouse)
                (mouse, byKeys) = (pointer.Place, false);
        }
        if (!game.CanBet)
        {
            game.Print.Aimed = null;
            return;
        }
        foreach (var (action, way) in Steps)
        {
            if (App.Input.WasPressed(action))
                (chosen, byKeys) = (game.Print.Aimed is { } aimed ? Neighbour(aimed, way) : chosen, true);
        }
        if (App.Input.WasPressed("interact"))
        {
            // If no area is aimed at, the first press only shows where the chip would go.
            if (game.Print.Aimed is { } aimed)
                game.BetOnArea(aimed);
            else
                byKeys = true;
        }
        game.Print.Aimed = byKeys ? chosen : IsPointedAt ? game.Print.AreaAt(mouse) : null;
    }

    /// <summary>Returns the next area in this direction, or the same one at the edge of the layout.</summary>
    static RouletteBets.Area Neighbour(RouletteBets.Area from, Vector2 way)
    {
        var offTheLines = new Vector2(-0.01f, 0);
        var beyond = from.Bounds.Centre + way * (from.Bounds.Size / 2 + new Vector2(0.04f)) + offTheLines;
        return RouletteBets.At(beyond.X, beyond.Y) ?? from;
    }
}
