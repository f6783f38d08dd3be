using Tollaven.Engine;

namespace Tollaven;

/// <summary>The settings window. Every change takes effect at once and is saved.</summary>
public sealed class Settings : StationWindow
{
    const float PaperWidth = 760, RowHeight = 82;

    static readonly Finish tile = new(20, new Coat(0, "#FFF3D6", "#FBDDAE"));

    readonly StationSwitch music, sound, vibration, joystick, fullScreen;
    readonly SettingsGraphicsQuality quality = new();
    readonly LanguageName language = new();
    readonly Row vibrationRow, joystickRow;
    SettingsLanguage? languages;
    Hold? held;

    public Settings() : base("settings", "SETTINGS", new(PaperWidth, 886))
    {
        Title!.Width = 520;
        music = new(true, on => Switch(SoundManager.MusicKey, "music", on)) { Name = "Music switch" };
        sound = new(true, on => Switch(SoundManager.EffectsKey, "sound_fx", on)) { Name = "Sound switch" };
        vibration = new(true, on => Switch(Vibrations.Key, "haptic_feedback", on)) { Name = "Vibration switch" };
        joystick = new(true, on => Switch(SimulationMovement.ShownKey, "joystick", on)) { Name = "Joystick switch" };
        fullScreen = new(false, on => App.FullScreen = on) { Name = "Full screen switch" };
        Content.Add(SettingRow("Music", "MUSIC", music));
        Content.Add(SettingRow("SoundOn", "SOUND", sound));
        vibrationRow = Content.Add(SettingRow("Vibration", "VIBRATION", vibration));
        joystickRow = Content.Add(SettingRow("Joystick", "JOYSTICK", joystick));
        Content.Add(SettingRow("Graphics", "GRAPHICS", quality));
        Content.Add(SettingRow("FullScreen", "FULL SCREEN", fullScreen));
        var chooser = Content.Add(new Button(null, "Languages")
        {
            Height = RowHeight,
            Content = { SettingRow("Globe", "LANGUAGE", language) },
        });
        chooser.Add(new ButtonFeel(chooser));
        chooser.Clicked.Add(ChooseLanguage);
        Content.Add(ButtonRow("Privacy",
            new("PRIVACY POLICY", Style.Secondary, () => WebPage.Open(PrivacyFlow.PolicyUrl)),
            new("PRIVACY SETTINGS", Style.Secondary, The.Privacy.OpenSettings)));
        Content.Add(ButtonRow("Leave", new StationButton("QUIT", Style.Close, () => App.Leave()) { Margin = new(165, 0) }));
        Add(new KeyWalk(this));
        CloseButton.Add(new ButtonKey(CloseButton, "settings", shown: false));
        Closed.Add(Leave);
    }

    static Row SettingRow(string icon, string label, Element control)
    {
        var picture = new IconView(icon) { Margin = 11 };
        var text = StationUITheme.Text(TextRole.Action, size: 30) with { Colour = StationUITheme.DeepInk, Across = Align.Start };
        return new Row(label)
        {
            Height = RowHeight,
            Padding = new(28, 9, 14, 11),
            Gap = 22,
            Content = { new Element { Width = 62, Content = { new Panel(tile), picture } }, new Label(label, text) { Grow = 1 }, control },
        }.On(Style.Row);
    }

    static Row ButtonRow(string name, params StationButton[] buttons)
    {
        var row = new Row(name) { Height = RowHeight, Padding = new(28, 12, 28, 14), Gap = 22 }.On(Style.Row);
        foreach (var button in buttons)
            (row.Add(button).Grow, button.TextSize) = (1, 24);
        return row;
    }

    static void Switch(string key, string type, bool on)
    {
        Game.Store.Set(key, on);
        StationPreferenceBatch.Save();
        Deeds.Tell(new SettingSwitched(type, on));
    }

    void ChooseLanguage()
    {
        if (languages == null)
        {
            languages = Scene.Add(new SettingsLanguage());
            languages.Closed.Add(() => Opacity = 1);
        }
        Opacity = 0;
        languages.Open();
    }

    IEnumerator<Wait> ShowCurrentValues()
    {
        while (true)
        {
            music.Show(App.Store.Get(SoundManager.MusicKey, true));
            sound.Show(App.Store.Get(SoundManager.EffectsKey, true));
            vibration.Show(App.Store.Get(Vibrations.Key, true));
            joystick.Show(App.Store.Get(SimulationMovement.ShownKey, true));
            quality.Show(DeviceQualityTier.ChosenLevel);
            fullScreen.Show(App.FullScreen);
            language.Show();
            Frame.Opacity = StationPrivacyCard.Shown == null ? 1 : 0;
            yield return Wait.Frame;
        }
    }

    protected override void Opened()
    {
        // Hides rows for hardware that this machine doesn't have. Checked only here, so that no row appears or disappears while the window
        // is open.
        (vibrationRow.Active, joystickRow.Active) = (App.Gamepads is { CanRumble: true }, App.HasTouchScreen);
        Resize(Content.Fit(PaperWidth) with { X = PaperWidth });
        Run(ShowCurrentValues());
        SettingsLanguage.Prepare();
        held ??= Hold.All(The.Hud.clickableUIList.CloseClickableUIs(), StationSimulationTime.Hold());
        PlayerView.Push(this, "settings");
        Deeds.Tell(new SettingsOpened());
    }

    void Leave()
    {
        held?.Dispose();
        held = null;
        PlayerView.Close(this);
        Deeds.Tell(new SettingsClosed());
    }
}
