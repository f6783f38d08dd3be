namespace Tollaven;

// What the windows tell. Each is named by a word for the reports.

public readonly record struct ScreenOpened(string Screen);
public readonly record struct NoticeShown(string Kind, string Text);
public readonly record struct SettingsOpened;
public readonly record struct SettingsLeft;
public readonly record struct SettingSwitched(string Setting, bool On);

/// <param name="Trigger">Where it came from.</param>
public readonly record struct PopupOpened(string Popup, string Trigger);
/// <summary>The player took what a popup offered. It is still open.</summary>
public readonly record struct PopupTaken(string Popup);
public readonly record struct PopupLeft(string Popup);

/// <param name="Trigger">Where the button is.</param>
public readonly record struct ButtonClicked(string Button, string Trigger);

public readonly record struct HintGiven(string Hint);
public readonly record struct HintTaken(string Hint);

public readonly record struct CutsceneBegan(string Scene);
public readonly record struct CutsceneOver(string Scene, bool Skipped);
