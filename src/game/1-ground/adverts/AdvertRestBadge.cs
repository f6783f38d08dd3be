using Tollaven.Engine;

namespace Tollaven;

/// <summary>Tells on a button that can't be pressed how long it is until the next advert.</summary>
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
