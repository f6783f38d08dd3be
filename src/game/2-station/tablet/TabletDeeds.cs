namespace Tollaven;

/// <param name="View">What the player came for, as a word for the reports.</param>
public readonly record struct TabletOpened(string View);
