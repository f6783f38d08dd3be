using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player, his eye and what he carries.</summary>
public sealed class SimulationPlayerComponents : Component
{
    public Node player = null!;
    public SimulationPlayer playerScript = null!;
    public Node playerCamera = null!;
    public FirstPersonController controller = null!;
    public TargetLookControl rayController = null!;
    public SimulationRotation lookZone = null!;
    public CleaningBrush cleaningBrush = null!;

    /// <summary>Before the eye, where boxes are carried.</summary>
    public Node stackParent = null!;
    public DeliveredBox? BoxInHand { get; private set; }
    public ProductBox? playersCurrentProductBoxInHand => BoxInHand as ProductBox;
    public FurnitureBox? playersCurrentFurnitureBoxInHand => BoxInHand as FurnitureBox;
    public bool IsHaveBoxInHand => BoxInHand != null;
    /// <summary>A box, a nozzle or a piece of furniture.</summary>
    public bool HoldsItem =>
        IsHaveBoxInHand || playerScript.gasPomp != null || playerScript.state == SimulationPlayer.States.InObjectPlacement;
    public bool IsHaveProductBoxInHand => playersCurrentProductBoxInHand != null;
    /// <summary>The next product to leave the box; null until the box has arrived in the hands.</summary>
    public DeliveryItemType? playersHandItem =>
        handItemArrived && playersCurrentProductBoxInHand is { IsBoxEmpty: false } box ? box.items[^1] : null;
    bool handItemArrived;

    public void SetBoxInHand(DeliveredBox? box)
    {
        (BoxInHand, handItemArrived) = (box, false);
        if (box == null)
            The.Station.boxButtons.CloseButtons();
    }

    public void HandItemArrived()
    {
        handItemArrived = true;
        The.Station.boxButtons.OpenButtons();
    }
}
