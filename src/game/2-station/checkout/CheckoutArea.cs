namespace Tollaven;

/// <summary>The register and the counters where drivers pay.</summary>
public sealed class CheckoutArea : Area
{
    /// <summary>Both rows of digits count, and every place where a keyboard has its point or its comma.</summary>
    public override KeyBinding[] Keys =>
    [
        .. Enumerable.Range(0, 10).Select(digit => new KeyBinding($"{digit}", $"{digit}", $"Keypad {digit}") { In = "payment" }),
        new(".", ".", ",", "M", "Keypad .") { In = "payment" },
    ];

    public override void Reset() => ButtonKey.Counting = static () => CheckoutPaymentScreens.Active?.Open;
}
