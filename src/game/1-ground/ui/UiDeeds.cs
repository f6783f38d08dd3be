namespace Tollaven;

// Deeds of the windows. The texts in them are names for the reports.

public readonly record struct ScreenOpened(string Screen);
public readonly record struct NoticeShown(string Kind, string Text);
public readonly record struct SettingsOpened;
public readonly record struct SettingsClosed;
public readonly record struct SettingSwitched(string Setting, bool On);

/// <param name="Trigger">What made the popup open.</param>
public readonly record struct PopupOpened(string Popup, string Trigger);
/// <summary>The player has accepted the offer of a popup, which is still open.</summary>
public readonly record struct PopupOfferTaken(string Popup);
public readonly record struct PopupDismissed(string Popup);

/// <param name="Trigger">Where the button is.</param>
public readonly record struct ButtonClicked(string Button, string Trigger);

public readonly record struct HintGiven(string Hint);
public readonly record struct HintTaken(string Hint);

public readonly record struct CutsceneBegan(string Scene);
public readonly record struct CutsceneFinished(string Scene, bool Skipped);
