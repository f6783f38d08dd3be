using Tollaven.Engine;

namespace Tollaven;

/// <summary>The worker of a business beside the station, as the tablet offers him.</summary>
/// <param name="feature">The last of three things said in his favour, with its icon.</param>
public sealed record ServiceOffer(
    string product, string worker, string expansion, string business, string title, string description, Colour backdrop,
    (string Icon, string Text) feature)
{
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
