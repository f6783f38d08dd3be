namespace Tollaven;

public static partial class The
{
    public static CasinoIntroCoordinator Invitation => CasinoIntroCoordinator.Instance;
    public static CasinoSceneTravel CasinoTravel => CasinoSceneTravel.Instance;
}
