using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>The parts of the player, and what they carry.</summary>
public sealed class SimulationPlayerComponents : Component
{
    public Node player = null!;
    public SimulationPlayer playerScript = null!;
    public Node playerCamera = null!;
    public FirstPersonController controller = null!;
    public TargetLookControl rayController = null!;
    public SimulationRotation lookZone = null!;
    public TutorialCameraFocus focus = null!;

    /// <summary>A node in front of the camera, where boxes are carried.</summary>
    public Node stackParent = null!;
    public Vector3 Feet => player.WorldPosition;
    public SimulationPlayer.States State => playerScript.state;
    /// <summary>True if the player isn't busy with a counter, a screen, a machine or furniture. They may still carry something.</summary>
    public bool IsFree => State == SimulationPlayer.States.None;
    /// <summary>True if the player is at a counter or on the way to it, and also during the casino's story and journeys.</summary>
    public bool IsAtServicePoint => State is SimulationPlayer.States.EnteringServicePoint or SimulationPlayer.States.InServicePoint;

    /// <summary>True if a window may now open without a click, because the player is at the station and not busy.</summary>
    public static bool IsUndisturbed =>
        Game.App.HasFocus && StationOpening.StationReady && !OnboardingModalScope.BlocksTaskHud && The.Player.IsFree && The.Hud.IsFree
        && !PlayerVisit.IsVisiting && !Adverts.Fullscreen.Any;

    public DeliveredBox? BoxInHand { get; private set; }
    public ProductBox? playersCurrentProductBoxInHand => BoxInHand as ProductBox;
    public FurnitureBox? playersCurrentFurnitureBoxInHand => BoxInHand as FurnitureBox;
    public bool IsHaveBoxInHand => BoxInHand != null;
    /// <summary>True if the player holds a box, a tool or a piece of furniture.</summary>
    public bool HoldsItem => IsHaveBoxInHand || playerScript.gasPomp != null || State == SimulationPlayer.States.InObjectPlacement;
    /// <summary>Tells players to put away what they hold. Null if their hands are free.</summary>
    public string? FreeHandsHint => HoldsItem ? HandTool.Carried?.PutBackFirst ?? HandTool.HandsAreFull : null;
    public bool IsHaveProductBoxInHand => playersCurrentProductBoxInHand != null;
    /// <summary>The next product to leave the box. Null until the box has arrived in the player's hands.</summary>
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
