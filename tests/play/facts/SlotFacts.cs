namespace Tollaven.Play;

sealed class SlotFacts : IFacts
{
    public Fact[] All =>
    [
        new("slot", _ => SlotDebugOptions.Machine?.Controller.CurrentState),
        new("slot_ready", _ => SlotDebugOptions.Machine?.CanPressSpin ?? false),
        new("slot_bet", _ => SlotDebugOptions.Machine?.CurrentBet),
        new("slot_banner", _ => SlotDebugOptions.Machine?.Screen?.Banner.Title),
        new("slot_claim", _ => SlotDebugOptions.Machine?.Screen?.Banner.AwaitsClaim ?? false),
    ];
}
