using Tollaven.Engine;

namespace Tollaven;

/// <summary>The player's place at a game. While he has it, the game has his controls, his view and the screen.</summary>
/// <param name="machine">The game's name in the reports.</param>
public sealed class CasinoSeat(string machine) : Component
{
    static CasinoSeat? taken;

    Hold? held;
    Canvas? screen;
    bool isShopping;
    SlotInsufficientChipsNotice? chipShopNotice;
    Func<bool>? stillShort;

    /// <summary>Where the player sits, if anywhere.</summary>
    public static CasinoSeat? Taken => taken.Alive();

    /// <summary>The player is about nothing else and has his hands free.</summary>
    public static bool PlayerCanSit =>
        Taken == null && !PlayerVisit.IsTravelling &&
        The.Player is { IsFree: true, IsHaveBoxInHand: false };

    public RouletteCameraCapture Camera { get; } = new();
    public bool IsTaken => Taken == this;
    /// <summary>The notice has been played, and the shop is about to open.</summary>
    public bool AwaitsChipShop => chipShopNotice is { IsPlaying: true };
    public bool ChipShopOpen => IsTaken && (Tablet.IsSlotShopVisible || The.ChipExchange.IsOpen);
    /// <summary>The player sees the game's screen, and no window lies over it.</summary>
    public bool IsInFront => IsTaken && OnboardingModalScope.Top?.Node == screen;

    public Signal ChipShopClosed { get; } = new();

    static OrderComputerUI Tablet => The.Orders.orderComputerUI;

    protected override void Created() => Add(Camera);

    /// <summary>The player sits down. False, and nothing happens, when he can't now.</summary>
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

    /// <summary>Puts the game's screen before him. It steps aside for the chip shop, and goes when he leaves.</summary>
    /// <param name="view">Its name in the reports.</param>
    public void Show(Canvas screen, string view)
    {
        this.screen = screen;
        screen.Active = true;
        screen.Opacity = 1;
        OnboardingModalScope.Watch(screen, "gameplay_" + view);
    }

    /// <summary>Gives everything back. It happens by itself when the game goes out of the world.</summary>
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

    /// <summary>The player has to buy chips for this bet. While some wait for the owner's spins, nobody is sent to buy more.</summary>
    public static bool NeedsChipShop(float bet) => CasinoWelcomeSpins.ReservedChips == 0 && The.Chips.currencyAmount < bet;

    /// <summary>Says that chips are short for this bet and then opens their shop, unless he no longer needs it by then.</summary>
    public void PromptChipShop(float bet, Func<bool> stillWanted)
    {
        if (AwaitsChipShop || !NeedsChipShop(bet))
            return;
        stillShort = () => NeedsChipShop(bet) && stillWanted();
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
        if (AwaitsChipShop && !stillShort!())
            chipShopNotice!.Cancel();
        if (isShopping == ChipShopOpen)
            return;
        isShopping = ChipShopOpen;
        // The shop is a tablet, held up in the room itself.
        screen?.Opacity = Tablet.IsSlotShopVisible ? 0 : 1;
        if (!isShopping)
            ChipShopClosed.Raise();
    }

    protected override void Disabled() => Leave();
}
