/*
 * Defines the self-checkout's two sounds, both with a Far of 14.
 */
namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound selfCheckoutBeep = new("selfCheckoutBeep", 0.4f, Far: 14);
    public static readonly Sound selfCheckoutPaid = new("moneyCollectFromCustomer", 0.5f, Far: 14);
}
