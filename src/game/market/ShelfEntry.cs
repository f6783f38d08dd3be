using Tollaven.Engine;

namespace Tollaven;

/// <summary>With a box in his hands, the player stocks the cabinet he looks at: one product at a press, a whole row while he holds on.</summary>
public sealed class ShelfEntry(Cabinet cabinet) : InteractableObject
{
    const float HoldTick = 0.2f;

    Delay? holding;

    static SimulationPlayerComponents Player => SimulationSceneComponents.Instance!.playerComponents;

    public override bool ConditionForFrame => Player.IsHaveProductBoxInHand;
    public override string ActionSprite => "BoxPlace";

    public override void Interact()
    {
        GiveItem();
        holding = Node.Every(HoldTick, HoldStocking);
    }

    public override void ButtonReleased() => holding?.Cancel();

    // Follows the eye: whoever turns to the next cabinet goes on there.
    static void HoldStocking()
    {
        if (Player.rayController.interactableObjectLooking is ShelfEntry { IsFramed: true } entry)
            entry.GiveItem();
    }

    /// <summary>One piece out of the cabinet, back into the box it came from.</summary>
    public void TakeBack(ProductBox box) => cabinet.shelves.Exists(shelf => shelf.TryGiveBack(box));

    void GiveItem()
    {
        // Looking down through the open front, one means the first board one sees the room of.
        var eye = Player.rayController;
        var seen = cabinet.shelves.Min(shelf => shelf.SeenAt(eye.Gaze));
        cabinet.TakeItemAt(seen is { } distance ? eye.Gaze.At(distance) : eye.AimedPoint);
    }
}
