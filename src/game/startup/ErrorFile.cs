using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the errors of the last run that had any beside the saved game, for whoever is asked to help.</summary>
public sealed class ErrorFile(string folder)
{
    const int MostErrors = 100; // one that comes in every frame must not fill the disk

    readonly string path = Path.Combine(folder, "errors.log");
    readonly Lock gate = new();
    int written;

    public void Hear(LogLine line)
    {
        if (line.Level == LogLevel.Error && written < MostErrors)
            Write(line.Text);
    }

    /// <summary>Writes down what stopped the game, and answers what the player is told of it.</summary>
    public string Explain(Exception failure)
    {
        var cause = failure;
        while (cause is TypeInitializationException or AggregateException && cause.InnerException is { } inner)
            cause = inner;
        return $"Tollaven can't go on.\n\n{cause.Message}" + (Write($"{failure}") ? $"\n\nDetails are in {path}" : "");
    }

    public bool Write(string error)
    {
        try
        {
            lock (gate)
            {
                using var file = new StreamWriter(path, append: written++ > 0);
                file.WriteLine($"{DateTime.Now:s}  {error}");
            }
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
