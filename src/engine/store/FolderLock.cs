namespace Tollaven.Engine;

/// <summary>Thrown if the game is already running with this folder. The two would overwrite each other's saved game.</summary>
public sealed class FolderInUseException(string folder) : IOException($"{folder} is in use.");

/// <summary>Lets only one program use a folder. The system removes the lock when the process ends, even after a crash.</summary>
static class FolderLock
{
    /// <summary>Null if no file can be created in the folder. Then the game can't be saved there, either.</summary>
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
