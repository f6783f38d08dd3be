namespace Tollaven;

/// <summary>The register and the counters where drivers pay.</summary>
public sealed class CheckoutArea : Area
{
    /// <summary>Both rows of digits count.</summary>
    public override KeyBinding[] Keys =>
    [
        .. Enumerable.Range(0, 10).Select(digit => new KeyBinding($"{digit}", $"{digit}", $"Keypad {digit}") { In = "payment" }),
        new(".", ".", ",", "Keypad .") { In = "payment" },
    ];
}
