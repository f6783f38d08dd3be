using Tollaven.Engine;

namespace Tollaven;

/// <summary>The casino's slot machines.</summary>
public sealed class SlotsArea : Area
{
    public override KeyBinding[] Keys =>
    [
        new("spin", "Space", "E", "Return", "Pad A") { In = "slot machine" },
        new("auto spin", "F") { In = "slot machine" },
        new("lower bet", "A", "Left") { In = "slot machine" },
        new("raise bet", "D", "Right") { In = "slot machine" },
    ];

#if !SHIPPED
    public override DebugOption[] DebugOptions => SlotDebugOptions.All;
#endif

    public override void Reset()
    {
        SlotRoundJournal.ResetSession();
        CasinoWelcomeSpins.ResetStatics();
        SlotHaptics.Reset();
    }

    public override void Start(Scene lasting) => SlotRoundJournal.Bootstrap();

    public override void Grow() => The.Chips.IncreaseCurrencyAndSave(20_000);
}
