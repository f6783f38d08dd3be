using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps the errors of the last run that had any beside the saved game, for whoever is asked to help.</summary>
public sealed class ErrorFile(string folder)
{
    const int MostErrors = 100; // one that comes in every frame must not fill the disk

    readonly Lock gate = new();
    int written;

    public string FilePath { get; } = Path.Combine(folder, "errors.log");

    public void Hear(LogLine line)
    {
        if (line.Level == LogLevel.Error && written < MostErrors)
            Write(line.Text);
    }

    /// <summary>False when it could not be written.</summary>
    public bool Write(string error)
    {
        try
        {
            lock (gate)
            {
                using var file = new StreamWriter(FilePath, append: written++ > 0);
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
