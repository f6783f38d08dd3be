namespace Tollaven;

/// <summary>What lies over what on the screen, from the bottom up. The HUD lies at zero.</summary>
public static class CanvasLevels
{
    public const int LookZone = short.MinValue;
    public const int Stick = -1;
    /// <summary>The least level of the lessons' pointer: it rises above the window that it points into.</summary>
    public const int Guidance = 50;
    public const int Night = 100;
    public const int CasinoGames = 32000;
    public const int CasinoCurtain = 32100;
    /// <summary>From here up to the flying coins, a window's level is its least: it opens above those that are open already.</summary>
    public const int Tablet = 32700;
    public const int Windows = 32710;
    /// <summary>Coins fly over windows, so that a window's gift is seen to leave it.</summary>
    public const int FlyingCoins = 32760;
    /// <summary>The wallets while coins fly into them.</summary>
    public const int RaisedWallets = 32761;
    public const int Notices = 32763;
    /// <summary>The tablet, when it lies over all that a game of the casino shows.</summary>
    public const int TabletOverScreen = 32765;
    public const int Story = 32765;
    public const int Toasts = 32766, Vip = 32766;
    /// <summary>The loading cover, an advert, the debug panel.</summary>
    public const int Covers = short.MaxValue;
    /// <summary>What must be answered while the station is still covered.</summary>
    public const int Privacy = Covers + 1;
}
