namespace Tollaven;

/// <summary>A shopper has paid at this counter, or a driver for his fuel.</summary>
public readonly record struct CustomerPaid(CheckoutCounter Counter);
