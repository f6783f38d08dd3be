namespace Tollaven.Engine;

/// <summary>Another running program has this folder, and would write over whatever we saved.</summary>
public sealed class FolderInUseException(string folder) : IOException($"{folder} is in use.");

/// <summary>One program to a folder. The system holds the lock, so it ends with the process, however that ends.</summary>
static class FolderLock
{
    /// <summary>Null where no file can be made: nobody can save there, either.</summary>
    public static IDisposable? Take(string folder)
    {
        var path = Path.Combine(folder, "running.lock");
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException) when (File.Exists(path))
        {
            throw new FolderInUseException(folder);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
