using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Sits on a wallet of the HUD and shows how its balance changes: coins fly in and the amount counts up, or the wallet shrinks for a
/// moment. The balance itself is changed and saved before that, so an interrupted flight loses nothing. If a gift comes out of a window,
/// the wallets rise above that window.
/// </summary>
public sealed class CurrencyFlowPresentation(Label label, PictureView icon, Func<double> readBalance, Func<double, string> format)
    : Component
{
    const int MostCoins = 10;
    const double ReadyTime = 0.06; // so that gains at the same moment share one flight
    const double LaunchTime = 0.16;
    const double LidTime = 0.25; // until the case of money has sprung open
    const double RestTime = 1.1; // for the player to read the new amount

    SlotMoneyFeedback feedback = null!;
    FlyingCoins? particles;
    Routine? flight;
    bool arrived;
    double previous;

    /// <summary>Writes the gains, if they need another format than the balance.</summary>
    public Func<double, string>? GainFormat { get; init; }
    /// <summary>Returns false while the balance is shown in another place.</summary>
    public Func<bool>? CanPresent { get; init; }

    /// <summary>True while a gain is flying in, or waits for a window to close.</summary>
    bool IsPresenting => flight is { IsDone: false };

    protected override void Created() => feedback = Add(new SlotMoneyFeedback((Element)Node, label, icon, format, GainFormat));
    protected override void Enabled() => Sync();
    protected override void Destroyed() => particles?.Node.Destroy();

    /// <summary>Shows a change that has already happened. The origin is in window pixels.</summary>
    public void Present(double before, double after, Vector2? screenOrigin = null, Element? uiOrigin = null) =>
        Present(before, after, screenOrigin, uiOrigin, fromBox: false);

    /// <summary>Shows the gain from a case of money. Coins and notes rise out of it.</summary>
    public void PresentBox(double before, double after, Vector2? screenOrigin) => Present(before, after, screenOrigin, null, fromBox: true);

    void Present(double before, double after, Vector2? screenOrigin, Element? uiOrigin, bool fromBox)
    {
        // Gains in quick succession are counted up together, from the amount that the player saw last.
        if (after > before && IsPresenting && !arrived)
            before = Math.Min(before, previous);
        Sync();
        if (!IsLive || after == before)
            return;
        if (after < before)
        {
            if (CanBeSeen(null))
                feedback.ShowSpend(before - after);
            return;
        }
        previous = before;
        feedback.Show(before);
        flight = Run(Fly(after, screenOrigin, uiOrigin, fromBox));
    }

    /// <summary>Stops all animations and shows the current balance.</summary>
    public void Sync()
    {
        flight?.Stop();
        feedback.Show(readBalance());
    }

    bool CanBeSeen(Element? source) =>
        ((Element)Node).IsVisible && !OnboardingModalScope.BlocksCurrencyReward(source.Alive()) && (CanPresent?.Invoke() ?? true);

    IEnumerator<Wait> Fly(double after, Vector2? screenOrigin, Element? source, bool fromBox)
    {
        arrived = false;
        particles ??= FlyingCoins.Make(Scene, "Currency collection", icon.Picture!, MostCoins);
        yield return Wait.Seconds(ReadyTime);
        Hold? lift = null;
        try
        {
            while (true)
            {
                yield return Wait.Until(() => CanBeSeen(source));
                lift = HudLift.Over(source, ((Element)Node).Canvas);
                feedback.Show(previous);
                var origin = Origin(screenOrigin);
                if (fromBox)
                {
                    yield return Wait.Seconds(LidTime);
                    particles.BurstRestaurantCash(origin, StationUITheme.Icon("Coin"), StationUITheme.Icon("Banknote"));
                    SoundManager.PlayEffect(Sounds.coin);
                }
                else
                    particles.BurstCurrency(origin,
                        Math.Clamp((int)Math.Ceiling(2 * Math.Log10(after - previous + 1)) + 4, 5, MostCoins));
                feedback.BeginCollection(individualArrivals: fromBox);
                yield return Wait.Seconds(LaunchTime);
                particles.Collect(icon, (landed, total) =>
                {
                    feedback.OnArrival(landed, total);
                    arrived |= landed == total;
                });
                // If a window opens meanwhile, the coins start again once it has closed.
                yield return Wait.Until(() => arrived || !CanBeSeen(source));
                particles.Clear();
                if (arrived)
                    break;
                lift?.Dispose();
                lift = null;
            }
            feedback.CountTo(after);
            var rested = Clock.Now + RestTime;
            yield return Wait.Until(() => Clock.Now >= rested || !CanBeSeen(source));
        }
        finally
        {
            lift?.Dispose();
            particles.Clear();
            feedback.EndCollection();
        }
    }

    /// <summary>Converts the origin to a share of the screen, and keeps it away from the upper and lower edge.</summary>
    Vector2 Origin(Vector2? screenOrigin)
    {
        if (screenOrigin is not { } place)
            return FlyingCoins.Middle;
        var share = place / App.Size;
        return new(Math.Clamp(share.X, 0, 1), Math.Clamp(share.Y, 0.15f, 0.88f));
    }

    /// <summary>Returns the centre of a button in window pixels. Null if the button is not shown.</summary>
    public static Vector2? ScreenOrigin(Element? source) => source is { IsActive: true } ? source.OnScreen.Centre : null;

    /// <summary>Returns the place of a point in the world in window pixels. Null if it can't be seen, or if the position is zero.</summary>
    public static Vector2? WorldOrigin(Vector3 position)
    {
        if (position == default)
            return null;
        var (place, size) = (Game.App.Look.Camera.ToScreen(position), Game.App.Size);
        return place.Z > 0 && place.X >= 0 && place.Y >= 0 && place.X <= size.X && place.Y <= size.Y ? new(place.X, place.Y) : null;
    }
}
