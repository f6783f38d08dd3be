using Tollaven.Engine;

namespace Tollaven;

/// <summary>A worker, as the tablet's cards present him.</summary>
/// <param name="expansion">The business beside the station that he works at; null for the station's own team.</param>
/// <param name="feature">The last thing said in his favour, with its icon.</param>
public sealed record ServiceOffer(
    string product, string worker, string? expansion, string business, string title, string description, Colour backdrop,
    (string Icon, string Text)? feature = null)
{
    /// <summary>With a store they are hired on its own shelf, the <see cref="StationWorkerShop"/>.</summary>
    public static readonly ServiceOffer[] Team =
    [
        new("cashier_worker_1", "Worker_Cashier", null, "", "Cashier", "Serves customers", "#D6ECFF"),
        new("stocker_worker", "Worker_Stocker", null, "", "Stocker", "Stocks your shelves", "#F0DFFB"),
        new("fuel_worker_1", "Worker_Fueler", null, "", "Fueler 1", "Refuels vehicles", "#FFE3CC"),
        new("fuel_worker_2", "Worker_Fueler_1", null, "", "Fueler 2", "Refuels vehicles", "#DEF5E6"),
    ];

    public static readonly ServiceOffer[] All =
    [
        new("car_washer_worker", "Worker_CarWasher", "car_wash", "Car Wash", "Car Washer",
            "Washes every car at your car wash.", "#D6ECFF", ("Drop", "Foams and rinses every car")),
        new("ev_attendant_worker", "Worker_EvCharger", "ev_charging", "EV Charging", "EV Attendant",
            "Charges every car at your charging lot.", "#DEF5E6", ("CarWhite", "Plugs in every electric car")),
        new("dock_attendant_worker", "Worker_DockAttendant", "boat_fuel", "Boat Fuel", "Dock Attendant",
            "Fills every boat at your fuel dock.", "#D4E8F6", ("Drop", "Fills every boat's tank")),
        new("harbour_stocker_worker", "Worker_HarbourStocker", "boat_market", "Boat Market", "Harbour Stocker",
            "Stocks your quay store from its deliveries.", "#D6F0F4", ("StarWhite", "Shelves every delivery")),
    ];
}
