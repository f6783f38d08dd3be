using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Mutes the voices of story and helper. It sits on the lower right corner of its parent. Its key works over any window while the button is
/// visible.
/// </summary>
public sealed class VoiceButton : StationButton
{
    public const string Action = "mute voice";

    public VoiceButton(StationOnboardingVoice voice) : base("", Style.Card, voice.ToggleSound)
    {
        Name = "Voice";
        Anchor = Anchor.BottomRight;
        Pivot = new(0.5f);
        Size = new(60);
        Floats = true;
        Radius = 30;
        var icon = Add(new IconView("SoundOn") { Margin = 13 });
        Add(new KeyCap(Action) { Anchor = Anchor.Left, Pivot = new(0.8f, 0.5f), Anywhere = true });
        Add(new EachFrame(() =>
        {
            if (App.Input.WasPressed(Action) && IsVisible && App.Interface.Focus.Alive() is not { IsActive: true })
                Click();
            icon.Picture = StationUITheme.Icon(Murmur.IsMuted ? "SoundOff" : "SoundOn");
        }));
    }
}
