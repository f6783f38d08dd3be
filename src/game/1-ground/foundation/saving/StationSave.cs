using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows a machine, and the road that leads to it, only once the player has placed it.</summary>
public sealed class StationSave(string stationUniqueID, bool isAlreadyOpen = false, Node? fuelPath = null) : Component
{
    readonly string key = "StationIsOpen_" + stationUniqueID;

    public bool IsOpen => isAlreadyOpen || Game.Store.Get(key, false);

    protected override void Created()
    {
        if (IsOpen)
            return;
        Node.Active = false;
        if (fuelPath != null)
            fuelPath.Active = false;
    }

    public void OpenStation()
    {
        App.Store.Set(key, true);
        Node.Active = true;
        if (fuelPath != null)
            fuelPath.Active = true;
    }
}
