namespace Tollaven;

/// <summary>The casino plays with chips and pays in cash.</summary>
public static class CasinoCashPayout
{
    public static float CashValue(float chips) => chips / 10;
}
