using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes slot machines that the player can use.</summary>
public static class SlotMachine
{
    /// <param name="theme">The colour of the cabinet. It also decides what the screen shows.</param>
    /// <param name="id">The machine's name in the reports and in the keys of its saved jackpots.</param>
    public static Node Make(string theme, string id)
    {
        var cabinet = Props.Make($"casino/slot_{theme}", Layers.Interactable);
        var controller = cabinet.Add(new SlotMachineController(SlotThemes.Of(theme) with { jackpotSaveId = id }));
        var seat = cabinet.Add(new CasinoSeat(controller.MachineId));
        var screen = cabinet.Add(new SlotMachineUI(controller, seat));
        cabinet.Add(new SlotMachineInteractable(screen, seat, cabinet.Part("Close frame"), cabinet.Part("Screen")));
        cabinet.Add(new CasinoMachineFeedback(controller, seat, cabinet.Part("Sparkles")));
        return cabinet;
    }
}
