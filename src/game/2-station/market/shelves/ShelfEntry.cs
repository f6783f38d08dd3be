using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Lets the player stock the cabinet from the box in their hands: one product for each press, and more while the button is held.
/// </summary>
public sealed class ShelfEntry(Cabinet cabinet) : InteractableObject
{
    const float HoldTick = 0.2f;

    static readonly Surface pale = new("Next place",
        "glow = mix(albedo, vec3(1), 0.12); albedo = vec3(0); opacity = 0.5 + 0.15 * sin(time.x * 6.0);")
    {
        SeeThrough = true,
    };

    /// <summary>A pale copy of the next product, at the place where it will go.</summary>
    readonly Node nextPlace = new("Next place") { Active = false };
    MeshView? preview;
    Delay? holding;

    public override bool ConditionForFrame => The.Player.IsHaveProductBoxInHand;
    public override string ActionSprite => "BoxPlace";
    public override string HoldHint => nextPlace.Active && !The.InteractButton.IsHeld ? "Hold to stock" : "";

    /// <summary>
    /// The point where the player wants to put the product. If their gaze passes above several boards, the first one counts.
    /// </summary>
    Vector3 StockingTargetPoint
    {
        get
        {
            var (eye, nearest) = (The.Player.rayController, float.MaxValue);
            foreach (var shelf in cabinet.shelves)
                nearest = MathF.Min(nearest, shelf.SeenAt(eye.Gaze) ?? nearest);
            return nearest < float.MaxValue ? eye.Gaze.At(nearest) : eye.AimedPoint;
        }
    }

    protected override void Created()
    {
        App.Look.Add(pale);
        Node.Add(nextPlace);
    }

    protected override void LateUpdate() => nextPlace.Active = IsFramed && MovePreview();

    /// <summary>Moves the pale copy to the next free place. Returns false if no product would leave the box.</summary>
    bool MovePreview()
    {
        if (The.Player is not { playersHandItem: { } item, playersCurrentProductBoxInHand.coverIsOpen: true })
            return false;
        var target = StockingTargetPoint;
        if (cabinet.ShelfFor(item.data, target).NextPlace(item.data, target) is not { } place)
            return false;
        preview ??= nextPlace.Add(new MeshView(item.Mesh, new Material(pale.Name)) { CastsShadow = false });
        (preview.Mesh, nextPlace.WorldPosition) = (item.Mesh, place);
        return true;
    }

    public override void Interact()
    {
        GiveItem();
        holding = Node.Every(HoldTick, HoldStocking);
    }

    public override void ButtonReleased() => holding?.Cancel();

    // Players can keep the button held, turn to the next cabinet and go on there.
    static void HoldStocking()
    {
        if (The.Player.rayController.interactableObjectLooking is ShelfEntry { IsFramed: true } entry)
            entry.GiveItem();
    }

    void GiveItem() => cabinet.TakeItemAt(StockingTargetPoint);
}
