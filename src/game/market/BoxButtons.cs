/*
 * Offers three buttons for the carried box, each also bound to a key. The row starts hidden;
 * SimulationPlayerComponents opens it when the box has arrived in the hands and closes it when the
 * hands are empty. Each press asks for the box anew, so none is kept here.
 */
using Tollaven.Engine;

namespace Tollaven;

/// <summary>On the screen while the player carries a box: what he can do with it beside stocking.</summary>
public sealed class BoxButtons : Row
{
    readonly SimulationPlayerComponents player;
    readonly HudButton takeBackButton, coverButton;

    public BoxButtons(SimulationPlayerComponents player) : base("Box buttons")
    {
        this.player = player;
        var keys = Game.App.Input.Keys;
        (keys["take back"], keys["cover"], keys["throw"]) = (["R"], ["F"], ["Q"]);
        (Anchor, Offset, Gap, Height, Active) = (Anchor.BottomRight, new(-240, -60), 16, 84, false);
        takeBackButton = Add("Take a product back", "TakeBack", "take back", TakeBack);
        coverButton = Add("Open or close the box", "BoxOpen", "cover", () => player.playersCurrentProductBoxInHand?.OpenCloseCover());
        Add("Put the box down", "BoxDrop", "throw", () => player.playersCurrentProductBoxInHand?.PlayerThrowToFloor());
    }

    HudButton Add(string name, string icon, string key, Action does)
    {
        var button = Add(new HudButton(name, icon, key) { Size = new(80, 84) });
        button.Opens(does);
        return button;
    }

    void TakeBack()
    {
        // An empty box, or one still on its way to the hands, has no playersHandItem, so the press
        // does nothing even if the button is shown.
        if (player is { playersHandItem: not null, playersCurrentProductBoxInHand: { coverIsOpen: true, HasRoom: true } box }
            && player.rayController.interactableObjectLooking is ShelfEntry shelf)
            shelf.TakeBack(box);
    }

    public void OpenButtonsForProductBox()
    {
        Active = true;
        CheckCoverImageForProductBox();
    }

    public void CheckCoverImageForProductBox()
    {
        // Call only while a box is held, as null would throw here. The icon shows what a press
        // will do, not how the cover is now.
        var box = player.playersCurrentProductBoxInHand!;
        coverButton.Icon = box.coverIsOpen ? "BoxClose" : "BoxOpen";
        takeBackButton.Active = box is { coverIsOpen: true, HasRoom: true };
    }

    public void CloseButtonsForProductBox() => Active = false;
}
