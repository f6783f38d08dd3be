using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Until a new player has stocked his first product, the pointer leads him to a box, and with the box to a cabinet that takes it.
/// </summary>
public sealed class FirstStockGuide(ItemPointer pointer) : Component
{
    const string DoneKey = "FirstShelfStocked";
    const float NeedsNoHelp = 4.5f;
    const float OverBox = 1.3f, OverCabinet = 2.7f;
    const float ToastSeconds = 3;

    ProductBox? carried;
    Node? goal;

    protected override void Started()
    {
        if (!App.Store.Has(DoneKey))
            pointer.SetItemTransformForTutorials(Node, NeedsNoHelp);
    }

    protected override void Disabled() => pointer.SetPresentationBlocked(false);

    // The pointer shows this node, and is gone with it.
    protected override void Update()
    {
        var box = The.Player.playersCurrentProductBoxInHand;
        var isNew = box != null && box != carried;
        carried = box;
        if (box == null)
            goal = ActiveSet<ProductBox>.First()?.Node;
        else if (isNew)
            goal = CabinetFor(box);
        if (goal == null || App.Store.Has(DoneKey) || !TollavenMarketComponents.Instance!.AreMarketShelvesEmpty)
        {
            App.Store.Set(DoneKey, true);
            Node.Destroy();
            return;
        }
        if (isNew)
            The.Toasts.OpenNotification("Carry the box to the marked shelf.", ToastSeconds);
        // It rests while the player does other work, and where the box's card stands in its place.
        var isBusy = The.Player.playerScript is not { state: SimulationPlayer.States.None, gasPomp: null };
        pointer.SetPresentationBlocked(isBusy || The.Station.boxInformationUI.Active);
        Node.Position = goal.WorldPosition + Vector3.UnitY * (box == null ? OverBox : OverCabinet);
    }

    static Node? CabinetFor(ProductBox box) => ActiveSet<Cabinet>.First(cabinet => cabinet.IsProductPlaceable(box.itemType))?.Node;
}
