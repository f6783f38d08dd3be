using Tollaven.Engine;

namespace Tollaven;

/// <summary>Turns the model of a cabinet into a slot machine that the player can use.</summary>
public static class SlotMachine
{
    /// <param name="id">The machine's name in the reports and in the keys of its saved jackpots.</param>
    public static void Fit(Node cabinet, string id)
    {
        var controller = cabinet.Add(new SlotMachineController(SunsetPier.Config with { jackpotSaveId = id }));
        var seat = cabinet.Add(new CasinoSeat(controller.MachineId));
        var screen = cabinet.Add(new SlotMachineUI(controller, seat));
        cabinet.Add(new SlotMachineInteractable(screen, seat, cabinet.Part("Close frame"), cabinet.Part("Screen")));
        cabinet.Add(new CasinoMachineFeedback(controller, seat, cabinet.Part("Sparkles")));
    }
}
