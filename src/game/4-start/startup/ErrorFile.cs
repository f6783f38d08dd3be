using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Writes errors to a file next to the saved game, which players can send to support. It contains the errors of one run: the last that
/// had any.
/// </summary>
public sealed class ErrorFile(string folder)
{
    const int MostErrors = 100; // so that an error in every frame can't fill the disk

    readonly Lock gate = new();
    int written;

    public string FilePath { get; } = Path.Combine(folder, "errors.log");

    public void Hear(LogLine line)
    {
        if (line.Level == LogLevel.Error && written < MostErrors)
            Write(line.Text);
    }

    /// <summary>Returns false if the file can't be written.</summary>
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
