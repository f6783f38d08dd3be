// So that a window's file can say Style.Buy.
global using NotificationKind = Tollaven.NotificationManager.NotificationKind;
global using Style = Tollaven.StationUISurface.Style;
global using TextRole = Tollaven.StationUITheme.TextRole;
