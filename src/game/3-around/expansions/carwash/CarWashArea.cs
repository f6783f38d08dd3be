using static Tollaven.StationExpansionCatalog;

namespace Tollaven;

/// <summary>The car wash and its worker.</summary>
public sealed class CarWashArea : Area, IBusiness
{
    public const string Id = "car_wash";

    public Entry Business { get; } = new(Id, "Car Wash", 5, 1200, "Foam and rinse dusty cars in your own wash bay.",
        new("Drop", $"Pays {StationCurrencyFormatter.Balance(CarWash.price)} a car"),
        new("CarWhite", "Always a car in line"), new("Person", "Hire a car washer"))
    {
        theme = "#1E73E8",
        worker = CarWashWorker.Data,
        hiredFlag = "WasherHired",
        lines = new("You can afford a car wash now. Tap the shop button to open your tablet.",
            new("UNLOCK YOUR CAR WASH", "Tap Unlock to build your car wash. Dirty cars will start coming for a wash."),
            new("MEET YOUR CAR WASHER",
                "Your car washer rests in the lounge next to the wash bay. Walk up to the washer and tap the hand button."),
            new("YOUR CAR WASHER IS FREE",
                "Tap FREE to hire your car washer for this shift. The washer will wash your customers' cars for you.")),
    };

    public void Build(Station station) => StationCarWash.Build(station);

    public override DebugOption[] DebugOptions =>
    [
        new("Expansions", "Call_Muddy_Car") { Run = () => The.Traffic.CallCustomer(Wash.route) },
    ];

    static CarWash Wash => CarWash.Active ?? throw new ArgumentException("The car wash is not owned.");

    public override void Grow() => StaffArea.Hire(CarWashWorker.Data.name);
}
