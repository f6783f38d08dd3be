using Tollaven.Engine;

namespace Tollaven;

/// <summary>Makes a game of a cabinet.</summary>
public static class SlotMachine
{
    /// <param name="id">Its jackpots are saved under this name.</param>
    public static void Fit(Node cabinet, string id)
    {
        var controller = cabinet.Add(new SlotMachineController(SunsetPier.Config with { jackpotSaveId = id }));
        var seat = cabinet.Add(new CasinoSeat(controller.MachineId));
        var screen = cabinet.Add(new SlotMachineUI(controller, seat));
        cabinet.Add(new SlotMachineInteractable(screen, seat, cabinet.Part("Close frame"), cabinet.Part("Screen")));
        cabinet.Add(new CasinoMachineFeedback(controller, seat, cabinet.Part("Sparkles")));
    }
}
