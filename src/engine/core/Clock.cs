namespace Tollaven.Engine;

/// <summary>The time for a part of the game. A clock runs with its parent, can be faster or slower, and can be paused.</summary>
public sealed class Clock(Clock? parent = null)
{
    /// <summary>Seconds since the clock was created.</summary>
    public double Now { get; private set; }
    /// <summary>By how many seconds the clock advanced in this frame.</summary>
    public float Delta { get; private set; }
    public float Scale { get; set; } = 1;
    public bool Paused { get; set; }
    /// <summary>True if this clock or one of its parents is paused.</summary>
    public bool IsPaused => Paused || parent?.IsPaused == true;
    /// <summary>The most seconds that the clock advances in one frame, before they are multiplied with Scale.</summary>
    public double Longest { get; init; } = double.MaxValue;

    readonly List<Clock> children = [];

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

/// <summary>The real date and time. Tests can move it to another day.</summary>
public sealed class Calendar
{
    /// <summary>How far this calendar is ahead of the computer's.</summary>
    public TimeSpan Shift { get; private set; }

    public DateTime Utc => DateTime.UtcNow + Shift;
    public DateTime Local => DateTime.Now + Shift;

    public void Set(DateTime utc) => Shift = utc - DateTime.UtcNow;
    public void Skip(TimeSpan time) => Shift += time;
}
