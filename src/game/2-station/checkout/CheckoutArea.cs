namespace Tollaven;

/// <summary>The register and the counters where drivers pay.</summary>
public sealed class CheckoutArea : Area
{
    /// <summary>
    /// The digits of the keypad work, too. The decimal point has several keys, because keyboard layouts have their point and comma in
    /// different places.
    /// </summary>
    public override KeyBinding[] Keys =>
    [
        .. Enumerable.Range(0, 10).Select(digit => new KeyBinding($"{digit}", $"{digit}", $"Keypad {digit}") { In = "payment" }),
        new(".", ".", ",", "M", "Keypad .") { In = "payment" },
    ];

    public override void Reset() => ButtonKey.Counting = static () => CheckoutPaymentScreens.Active?.Open;
}
