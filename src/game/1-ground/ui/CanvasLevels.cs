namespace Tollaven;

/// <summary>The drawing order of the canvases, from the bottom up. The HUD is at zero.</summary>
public static class CanvasLevels
{
    public const int LookZone = short.MinValue;
    public const int Stick = -1;
    /// <summary>The lowest level of the lessons' pointer. It rises above the window that it points into.</summary>
    public const int Guidance = 50;
    public const int Night = 100;
    public const int CasinoGames = 32000;
    public const int CasinoCurtain = 32100;
    /// <summary>
    /// From here up to <see cref="FlyingCoins"/>, the level of a window is a minimum: a window opens above those that are already open.
    /// </summary>
    public const int Tablet = 32700;
    public const int Windows = 32710;
    /// <summary>Above the windows, so that players see the coins fly out of them.</summary>
    public const int FlyingCoins = 32760;
    /// <summary>The wallets, while coins fly into them.</summary>
    public const int RaisedWallets = 32761;
    public const int Notices = 32763;
    /// <summary>The tablet, when it is opened over a casino game.</summary>
    public const int TabletOverScreen = 32765;
    public const int Story = 32765;
    public const int Toasts = 32766, Vip = 32766;
    /// <summary>The loading screen, adverts and the debug panel.</summary>
    public const int Covers = short.MaxValue;
    /// <summary>Questions that must be answered while the loading screen is still open.</summary>
    public const int Privacy = Covers + 1;
}
