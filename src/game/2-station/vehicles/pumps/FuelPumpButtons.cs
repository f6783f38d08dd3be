using Tollaven.Engine;

namespace Tollaven;

/// <summary>The HUD's button that puts a nozzle, a gun or a plug back from anywhere. Shown while the player carries one.</summary>
public sealed class FuelPumpButtons : Row
{
    public readonly HudButton putBackPumpBtn;

    public FuelPumpButtons() : base("Nozzle buttons")
    {
        Anchor = Anchor.BottomRight;
        Offset = new(-240, -60);
        Height = 84;
        Active = false;
        putBackPumpBtn = Add(new HudButton("Put the nozzle back", "Close", "put back") { Size = new(80, 84) });
        putBackPumpBtn.Opens(() => HandTool.Carried?.PutBack());
    }

    public void OpenButton() => Active = true;
    public void CloseButton() => Active = false;
}
