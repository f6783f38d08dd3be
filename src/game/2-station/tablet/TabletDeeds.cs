namespace Tollaven;

/// <param name="View">What the player came for.</param>
public readonly record struct TabletOpened(string View);
