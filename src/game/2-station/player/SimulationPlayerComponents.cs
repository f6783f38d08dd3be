using System.Numerics;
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
    public TutorialCameraFocus focus = null!;

    /// <summary>Before the eye, where boxes are carried.</summary>
    public Node stackParent = null!;
    public Vector3 Feet => player.WorldPosition;
    public SimulationPlayer.States State => playerScript.state;
    /// <summary>No counter, screen, machine or piece of furniture occupies him. His hands may be full.</summary>
    public bool IsFree => State == SimulationPlayer.States.None;
    /// <summary>The player is at a counter, or on his way to it; a story or a journey holds him the same way.</summary>
    public bool IsAtServicePoint => State is SimulationPlayer.States.EnteringServicePoint or SimulationPlayer.States.InServicePoint;

    /// <summary>A window that opens by itself disturbs nothing now: he stands free in his station.</summary>
    public static bool IsUndisturbed =>
        Game.App.HasFocus && StationOpening.StationReady && !OnboardingModalScope.BlocksTaskHud && The.Player.IsFree && The.Hud.IsFree
        && !PlayerVisit.IsVisiting && !Adverts.Fullscreen.Any;

    public DeliveredBox? BoxInHand { get; private set; }
    public ProductBox? playersCurrentProductBoxInHand => BoxInHand as ProductBox;
    public FurnitureBox? playersCurrentFurnitureBoxInHand => BoxInHand as FurnitureBox;
    public bool IsHaveBoxInHand => BoxInHand != null;
    /// <summary>The player holds a box, a nozzle or a piece of furniture.</summary>
    public bool HoldsItem => IsHaveBoxInHand || playerScript.gasPomp != null || State == SimulationPlayer.States.InObjectPlacement;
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
