/*
 * Adds the harbour's sounds to the shared Sounds class. StraitBoat plays boatEngine as a loop.
 */
namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound boatEngine = new("engineDrive", 0.4f, Near: 5, Far: 35);
    public static readonly Sound boatPays = new("moneyCollectFromCustomer", 0.2f, Far: 14);
    public static readonly Sound kioskDoor = new("nozzleClick", 0.25f);
}
