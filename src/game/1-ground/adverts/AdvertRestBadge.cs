using Tollaven.Engine;

namespace Tollaven;

/// <summary>Shows on a disabled button how long it takes until the next advert is available.</summary>
sealed class AdvertRestBadge(Button button) : Component
{
    ButtonSticker? sticker;

    protected override void LateUpdate()
    {
        var seconds = button.Disabled ? (int)Math.Ceiling(RewardedAds.SecondsUntilRewarded) : 0;
        if (seconds > 0 && button.Bounds.Height > 0)
            sticker ??= button.Add(new ButtonSticker(button, Style.Card, Digits));
        sticker?.Active = seconds > 0;
        if (seconds > 0)
            sticker?.Label.ShowTime(seconds);
    }

    static TextStyle Digits(float size) => StationUITheme.Text(TextRole.Action, size: size) with { EvenDigits = true };
}
