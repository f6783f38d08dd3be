namespace Tollaven.Engine;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>What went wrong, and what is worth knowing. Tests read it: an error there is a failure.</summary>
public sealed class Log
{
    [ThreadStatic] static Log? here;

    readonly Lock gate = new();
    readonly List<LogLine> lines = [];

    /// <summary>The log of the app whose frame runs on this thread, for those who have no app at hand.</summary>
    public static Log Here => here ??= new Log { Echo = true };

    public LogLevel Least { get; set; } = LogLevel.Info;
    public bool Echo { get; set; }
    public event Action<LogLine>? Written;

    public IReadOnlyList<LogLine> Lines => lines;
    public IEnumerable<string> Errors => lines.Where(line => line.Level == LogLevel.Error).Select(line => line.Text);

    public void Info(string text) => Write(LogLevel.Info, text);
    public void Warning(string text) => Write(LogLevel.Warning, text);
    public void Error(string text) => Write(LogLevel.Error, text);
    public void Error(string where, Exception problem) => Write(LogLevel.Error, $"{where}: {problem}");

    /// <summary>Does a job whose failure must not stop the caller.</summary>
    public void Guard(string where, Action job)
    {
        try
        {
            job();
        }
        catch (Exception problem)
        {
            Error(where, problem);
        }
    }

    internal void Use() => here = this;

    void Write(LogLevel level, string text)
    {
        if (level < Least)
            return;
        var line = new LogLine(level, text);
        lock (gate)
        {
            // A fault that repeats every frame must not eat the memory.
            if (lines.Count < 10_000)
                lines.Add(line);
            if (Echo)
                (level == LogLevel.Error ? Console.Error : Console.Out).WriteLine(text);
        }
        Written?.Invoke(line);
    }
}
