namespace Tollaven;

public static partial class Sounds
{
    public static readonly Sound getMoney = new("getMoney");
    public static readonly Sound cash = new("cash", 0.6f);
    public static readonly Sound moneyCollectFromCustomer = new("moneyCollectFromCustomer", 0.6f);
    public static readonly Sound keypad = new("keypad");
    public static readonly Sound productOnCounter = new("productPlaced", 0.3f);
    public static readonly Sound scanner = new("scanBeep", 0.6f);
    public static readonly Sound cardReader = new("scanBeep", 0.5f);
    public static readonly Sound drawerOpen = new("drawerOpen", 0.45f);
    public static readonly Sound drawerClose = new("drawerClose", 0.45f);
    public static readonly Sound tipCoin = new("tipCoin", 0.5f);
}
