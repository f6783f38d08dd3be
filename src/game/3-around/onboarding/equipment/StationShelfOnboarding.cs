using System.Numerics;
using static Tollaven.Furnitures;

namespace Tollaven;

/// <summary>Shows the player how to buy a second shelf once there are products on every board of the first one.</summary>
public sealed class StationShelfOnboarding(Vector3 shelfPlacementPoint) : SimulationTutorial
{
    readonly PurchaseGuide shelf = new(Equipment.Shelf);
    bool guiding;

    public override bool IsGuiding => guiding;
    public override string StepId => "Shelf";

    static LessonFlags Flags => EquipmentLessons.flags;
    static bool HasStarted => Flags.Saved("ShelfStarted");

    static bool IsInstalled(Furniture piece) =>
        piece.type is FurnitureTypes.Shelf1 or FurnitureTypes.Shelf2 && !HarbourMarket.Serves(piece.Node.WorldPosition);

    static bool AllShelvesStocked =>
        ActiveSet<Furniture>.First(IsInstalled)?.saved is Cabinet cabinet && cabinet.shelves.TrueForAll(static board => board.Count > 0);

    public override void TickAvailability()
    {
        guiding = false;
        if (Flags.Saved("ShelfPlaced"))
            return;
        if (ActiveSet<Furniture>.Count(IsInstalled) > 1)
        {
            if (HasStarted)
                LogManager.SendOnboarding(ProgressionStatus.Complete, StepId);
            Flags.Save("ShelfPlaced");
            return;
        }
        if (!The.Lessons.CanGuideIndependentTutorial(this) || !HasStarted && (OnboardingModalScope.AnyModalOpen || !AllShelvesStocked)
            || !shelf.IsUnderWay && !shelf.CanBuy())
            return;
        if (!HasStarted)
            LogManager.SendOnboarding(ProgressionStatus.Start, StepId);
        Flags.Save("ShelfStarted");
        guiding = !shelf.AwaitsDelivery && !SimulationOnboarding.IsServing;
    }

    public override bool AllowsScreen(string view) => IsGameplay(view) || view == "shop";

    public override void Do()
    {
        var orders = The.Orders;
        var (isAtStation, missing) = (!orders.orderComputerUI.isOpen, orders.orderCartManager.OnboardingMissingFunds);
        if (isAtStation && The.Player.BoxInHand != null && !shelf.Holding && The.Station.objectPlacer.currentObject == null)
        {
            The.Guidance.UI(The.Station.boxButtons.throwButton, "YOUR SHELF IS STOCKED",
                "Tap the drop button to put down your box. Then we'll buy and place your second shelf.");
        }
        else if (isAtStation && !shelf.IsUnderWay && shelf.IsInCart && missing > 0)
        {
            The.Guidance.World(The.Station.servicePoint.TutorialPoint, "SAVE FOR YOUR SECOND SHELF",
                The.Guidance.Fill("Serve customers to earn {0} more. Your shelf stays in the cart; then we'll buy and place it.", missing));
        }
        else
            shelf.Guide(shelfPlacementPoint);
    }
}
