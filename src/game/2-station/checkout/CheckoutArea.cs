namespace Tollaven;

/// <summary>The register and the counters where drivers pay.</summary>
public sealed class CheckoutArea : Area
{
    /// <summary>
    /// The keypad's digits work as well as those above the letters. The decimal point has a key wherever a keyboard layout puts its point
    /// or comma.
    /// </summary>
    public override KeyBinding[] Keys =>
    [
        .. Enumerable.Range(0, 10).Select(digit => new KeyBinding($"{digit}", $"{digit}", $"Keypad {digit}") { In = "payment" }),
        new(".", ".", ",", "M", "Keypad .") { In = "payment" },
    ];

    public override void Reset() => ButtonKey.Counting = static () => CheckoutPaymentScreens.Active?.Open;
}
