namespace Tollaven.Engine;

/// <summary>What "now" means for the things that live by it. It runs with its parent, at its own pace, and can stand still.</summary>
public sealed class Clock(Clock? parent = null)
{
    public double Now { get; private set; }
    public float Delta { get; private set; }
    public float Scale { get; set; } = 1;
    public bool Paused { get; set; }
    /// <summary>This clock is paused, or one that it runs with.</summary>
    public bool Stands => Paused || parent?.Stands == true;
    /// <summary>The most seconds that this clock takes from one frame.</summary>
    public double Longest { get; init; } = double.MaxValue;

    readonly List<Clock> children = [];

    /// <summary>A clock that stops and speeds up with this one.</summary>
    public Clock Child(double longest = double.MaxValue)
    {
        var child = new Clock(this) { Longest = longest };
        children.Add(child);
        return child;
    }

    internal void Advance(double seconds)
    {
        var passed = Paused ? 0 : Math.Min(seconds, Longest) * Scale;
        Now += passed;
        Delta = (float)passed;
        foreach (var child in children)
            child.Advance(passed);
    }
}

/// <summary>The date outside the game. A test turns it to any day it likes.</summary>
public sealed class Calendar
{
    /// <summary>How far this calendar is ahead of the machine's.</summary>
    public TimeSpan Shift { get; private set; }

    public DateTime Utc => DateTime.UtcNow + Shift;
    public DateTime Local => DateTime.Now + Shift;

    public void Set(DateTime utc) => Shift = utc - DateTime.UtcNow;
    public void Skip(TimeSpan time) => Shift += time;
}
