namespace Tollaven.Engine;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>Collects messages. Tests fail if it contains an error.</summary>
public sealed class Log
{
    [ThreadStatic] static Log? here;

    readonly Lock gate = new();
    readonly List<LogLine> lines = [];

    /// <summary>The log of the app that runs on this thread, for code that has no reference to the app.</summary>
    public static Log Here => here ??= new Log { Echo = true };

    /// <summary>Messages below this level are dropped.</summary>
    public LogLevel Least { get; set; } = LogLevel.Info;
    /// <summary>Also writes all messages to the console.</summary>
    public bool Echo { get; set; }
    public event Action<LogLine>? Written;

    public IReadOnlyList<LogLine> Lines => lines;
    public IEnumerable<string> Errors => lines.Where(line => line.Level == LogLevel.Error).Select(line => line.Text);

    public void Info(string text) => Write(LogLevel.Info, text);
    public void Warning(string text) => Write(LogLevel.Warning, text);
    public void Error(string text) => Write(LogLevel.Error, text);
    public void Error(string where, Exception problem) => Write(LogLevel.Error, $"{where}: {problem}");

    /// <summary>Runs a job. If it throws, the error is only logged.</summary>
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

    /// <summary>Lets <see cref="Here"/> return this log on the current thread.</summary>
    internal void Use() => here = this;

    void Write(LogLevel level, string text)
    {
        if (level < Least)
            return;
        var line = new LogLine(level, text);
        lock (gate)
        {
            // Limited, because an error that repeats in every frame would fill the memory.
            if (lines.Count < 10_000)
                lines.Add(line);
            if (Echo)
                Print(line);
        }
        Written?.Invoke(line);
    }

    /// <summary>Writes a line to the console, if possible.</summary>
    internal static void Print(LogLine line)
    {
        try
        {
            (line.Level == LogLevel.Error ? Console.Error : Console.Out).WriteLine(line.Text);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // The console may be closed, or a file on a full disk. The window still has to tell the player what is wrong.
        }
    }
}
