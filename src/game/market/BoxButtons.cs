using Tollaven.Engine;

namespace Tollaven;

/// <summary>On the screen while the player carries a box: what he can do with it beside stocking.</summary>
public sealed class BoxButtons : Row
{
    readonly HudButton coverButton, throwButton;

    public BoxButtons(SimulationPlayerComponents player) : base("Box buttons")
    {
        var keys = Game.App.Input.Keys;
        (keys["cover"], keys["throw"]) = (["F"], ["Q"]);
        (Anchor, Offset, Gap, Height, Active) = (Anchor.BottomRight, new(-240, -60), 16, 84, false);
        coverButton = Add(new HudButton("Open or close the box", "BoxOpen", "cover") { Size = new(80, 84) });
        throwButton = Add(new HudButton("Put the box down", "BoxDrop", "throw") { Size = new(80, 84) });
        coverButton.Opens(() => player.playersCurrentProductBoxInHand?.OpenCloseCover());
        throwButton.Opens(() => player.playersCurrentProductBoxInHand?.PlayerThrowToFloor());
    }

    public void OpenButtonsForProductBox()
    {
        Active = true;
        CheckCoverImageForProductBox(true);
    }

    public void CheckCoverImageForProductBox(bool isOpen) => coverButton.Icon = isOpen ? "BoxClose" : "BoxOpen";

    public void CloseButtonsForProductBox() => Active = false;
}
