namespace Tollaven;

/// <summary>A day has begun. This and <see cref="LevelBegan"/> are also announced whenever the game starts.</summary>
public readonly record struct DayBegan(int Day);
public readonly record struct LevelBegan(int Level);

public readonly record struct DayOver(int Day, float Profit);
public readonly record struct LevelOver(int Level);
public readonly record struct LevelReached(int Level);

public readonly record struct StarsEarned(int Stars, string Source);
/// <param name="Stars">All stars that have landed so far.</param>
public readonly record struct StarsLanded(int Level, int Stars, int ToNextLevel);

public readonly record struct EndDayOffered(int Day);
/// <summary>The player can't end the day, because somebody is still waiting.</summary>
public readonly record struct EndDayRefused(int Day);
public readonly record struct DayGiftTaken(int Day, int Chips);
