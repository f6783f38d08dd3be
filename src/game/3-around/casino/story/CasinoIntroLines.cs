namespace Tollaven;

/// <summary>The lines of the casino's owner, and the hints in between.</summary>
public static class CasinoIntroLines
{
    /// <param name="Id">The name of the line in the reports.</param>
    /// <param name="Direct">True if the first press answers the line. Otherwise, a press while he speaks only shows the whole text.</param>
    public sealed record Line(string Id, string Text, string Button, bool Direct = false);

    public const string Speaker = "ZADOVO · CASINO OWNER", Giver = "A GIFT FROM YOUR NEIGHBOUR";
    public const string Accept = "Let's go", Reveal = "Tap to reveal";

    static readonly string welcomeChips = StationCurrencyFormatter.Amount(CasinoWelcomeSpins.WelcomeChips);

    // Davod Uruzer is the name of the casino. It is written above the door and on the owner's card.
    public static readonly Line
        Gift = new("gift", $"Boss! A welcome gift from Davod Uruzer: {welcomeChips} chips and three free spins. Let's go!", Accept,
            Direct: true),
        Casino = new("casino", "Welcome, Boss! Tap the glowing machine. Your three welcome spins are on me.", "Show me");

    public static readonly Line[] AfterSpin =
    [
        new("first_win", $"Big win! {Chips(0)} chips become {Cash(0)} for your station.", "Next welcome spin"),
        new("second_win", "No win this time, Boss. You have one welcome spin left.", "Next welcome spin"),
        new("final_win", $"Super win! {Chips(2)} chips become {Cash(2)}. A lovely welcome gift!", "Continue"),
    ];

    // For when the owner has to come a second time.
    public static readonly string GiftWaits = $"{welcomeChips} welcome chips are yours. Enjoy three special welcome spins!";
    public const string GiftIsSaved = "Your welcome gift is saved. Ready to finish your visit?";

    public const string WaitsAtHisDoor = "Zadovo is waiting for a clear place outside the casino.";
    public const string LeavesTheCasino = "Zadovo is walking over from the casino...";
    public const string ComesOver = "Zadovo is walking over to meet you...";
    public const string IsBlocked = "Zadovo is waiting for a clear place to meet you.";
    public const string WaitsAtTheMarker = "Zadovo is waiting at the marker. Move to a clear path to meet him.";
    public const string WaitsForTheCheckout = "Zadovo will wait until you leave the checkout.";
    public const string WaitsForTheBox = "Put down your box first.";
    public const string ToTheEntrance = "Follow the arrows to the casino.";
    public const string AtTheEntrance = "Walk to the casino doors or tap them to go in.";
    public static readonly string ToTheMachine = $"Tap the highlighted machine · {CasinoWelcomeSpins.SpinCount} welcome spins";
    public const string ToTheExit = "Follow the arrows to the casino exit.";
    public const string AtTheExit = "Walk to the exit doors or tap them to leave.";

    // The payout of a welcome spin.
    static string Chips(int round) => StationCurrencyFormatter.Amount(CasinoWelcomeSpins.Payout(round));
    static string Cash(int round) => CasinoCashPayout.FormatWin(CasinoWelcomeSpins.Payout(round));
}
