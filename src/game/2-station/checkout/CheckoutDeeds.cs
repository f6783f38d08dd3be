namespace Tollaven;

/// <summary>A shopper has paid for goods at this counter, or a driver for fuel.</summary>
public readonly record struct CustomerPaid(CheckoutCounter Counter);
