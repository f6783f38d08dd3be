namespace Tollaven;

// What days and levels tell.

/// <summary>A day has begun. Day and level are also told at every start, when they go on.</summary>
public readonly record struct DayBegan(int Day);
public readonly record struct LevelBegan(int Level);

public readonly record struct DayOver(int Day, float Profit);
public readonly record struct LevelOver(int Level);
public readonly record struct LevelReached(int Level);

public readonly record struct StarsEarned(int Stars, string Source);
/// <param name="Stars">All that count.</param>
public readonly record struct StarsLanded(int Level, int Stars, int ToNextLevel);

public readonly record struct EndDayOffered(int Day);
/// <summary>The player can't end the day, because somebody still waits.</summary>
public readonly record struct EndDayRefused(int Day);
public readonly record struct DayGiftTaken(int Day, int Chips);
