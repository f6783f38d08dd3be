namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound engine = new("engineDrive", 0.35f, Near: 3);
    public static readonly Sound carDoorOpen = new("nozzleClick", 0.3f);
    public static readonly Sound carDoorShut = new("carDoor", 0.5f);
    public static readonly Sound nozzle = new("nozzleClick", 0.6f);
    public static readonly Sound fuelFlow = new("fuelFlow", 0.6f);
    public static readonly Sound longHorn = new("carHorn", 0.5f);
    public static readonly Sound shortHorn = new("carHornShort", 0.5f);
}
