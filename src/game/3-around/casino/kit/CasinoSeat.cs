using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's seat at a casino game. While they sit there, the game has their controls, their camera and the screen.</summary>
/// <param name="machine">The game's name in the reports.</param>
public sealed class CasinoSeat(string machine) : Component
{
    static CasinoSeat? taken;

    Hold? held;
    Canvas? screen;
    bool isShopping;
    SlotInsufficientChipsNotice? chipShopNotice;
    Func<bool>? isChipShopNeeded;

    /// <summary>The seat that the player has taken. Null if they aren't playing.</summary>
    public static CasinoSeat? Taken => taken.Alive();

    /// <summary>True if the player isn't busy, travelling or carrying a box.</summary>
    public static bool PlayerCanSit =>
        Taken == null && !PlayerVisit.IsTravelling &&
        The.Player is { IsFree: true, IsHaveBoxInHand: false };

    public RouletteCameraCapture Camera { get; } = new();
    public bool IsTaken => Taken == this;
    /// <summary>True while a notice announces the chip shop, which opens after it.</summary>
    public bool AwaitsChipShop => chipShopNotice is { IsPlaying: true };
    public bool ChipShopOpen => IsTaken && (Tablet.IsSlotShopVisible || The.ChipExchange.IsOpen);
    /// <summary>True if the player sits here and no window covers the game's screen.</summary>
    public bool IsInFront => IsTaken && OnboardingModalScope.Top?.Node == screen;

    public Signal ChipShopClosed { get; } = new();

    static OrderComputerUI Tablet => The.Orders.orderComputerUI;

    protected override void Created() => Add(Camera);

    /// <summary>Lets the player sit down. Returns false and does nothing if they can't now.</summary>
    public bool Take()
    {
        if (!PlayerCanSit)
            return false;
        taken = this;
        var player = The.Player.playerScript;
        held = Hold.All(player.Occupy(SimulationPlayer.States.InSlotMachine), player.Hold(), The.Hud.Hide(), App.Input.FreeCursor(),
            Adverts.BannerHidden.Take());
        Camera.Begin();
        Deeds.Tell(new CasinoGameOpened(machine));
        return true;
    }

    /// <summary>Shows the game's screen until the player leaves. It is hidden while they buy chips on the tablet.</summary>
    /// <param name="view">The screen's name in the reports.</param>
    public void Show(Canvas screen, string view)
    {
        this.screen = screen;
        screen.Active = true;
        screen.Opacity = 1;
        OnboardingModalScope.Watch(screen, "gameplay_" + view);
    }

    /// <summary>
    /// Lets the player get up, and returns their controls, camera and screen. This also happens if the game is removed or disabled.
    /// </summary>
    public void Leave()
    {
        if (!IsTaken)
            return;
        if (ChipShopOpen)
        {
            Tablet.CloseChipPacksFromSlot();
            The.ChipExchange.Close();
        }
        (taken, isShopping) = (null, false);
        screen?.Active = false;
        chipShopNotice?.Cancel();
        Deeds.Tell(new CasinoGameLeft(machine));
        Camera.End();
        held!.Dispose();
    }

    /// <summary>
    /// True if the player has to get more chips for this bet. Always false while chips are reserved for the owner's welcome spins.
    /// </summary>
    public static bool NeedsChipShop(float bet) => CasinoWelcomeSpins.ReservedChips == 0 && The.Chips.currencyAmount < bet;

    /// <summary>Says that there are too few chips for this bet, then opens the chip shop.</summary>
    /// <param name="stillWanted">Checked in every frame until the shop opens. If it returns false, the shop stays closed.</param>
    public void PromptChipShop(float bet, Func<bool> stillWanted)
    {
        if (AwaitsChipShop || !NeedsChipShop(bet))
            return;
        isChipShopNeeded = () => NeedsChipShop(bet) && stillWanted();
        Deeds.Tell(new ChipsFellShort(machine, (float)(bet - The.Chips.currencyAmount)));
        chipShopNotice ??= Add(new SlotInsufficientChipsNotice("Chip shop notice", CasinoChipVisuals.IconName, "Not enough chips"));
        chipShopNotice.Play(Services.HasStore ? "Opening chip shop…" : "Opening chip exchange…", OpenChipShop);
    }

    void OpenChipShop()
    {
        if (!IsTaken || ChipShopOpen)
            return;
        if (Services.HasStore)
            Tablet.OpenChipPacksFromSlot(null);
        else
            The.ChipExchange.Open();
    }

    protected override void LateUpdate()
    {
        if (AwaitsChipShop && !isChipShopNeeded!())
            chipShopNotice!.Cancel();
        if (isShopping == ChipShopOpen)
            return;
        isShopping = ChipShopOpen;
        // The tablet is an object in the 3D world, so the game's screen would cover it.
        screen?.Opacity = Tablet.IsSlotShopVisible ? 0 : 1;
        if (!isShopping)
            ChipShopClosed.Raise();
    }

    protected override void Disabled() => Leave();
}
