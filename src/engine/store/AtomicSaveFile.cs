using System.Text;

namespace Tollaven.Engine;

/// <summary>A text file that is written whole or not at all. The version before is its backup, read if the file is damaged.</summary>
public static class AtomicSaveFile
{
    static readonly Lock Sync = new();
    static readonly UTF8Encoding Utf8 = new(false);
    // Files last read from their backup: the next write must not turn the broken file into the backup.
    static readonly HashSet<string> RecoveredPaths = [];
    static bool reportedWriteFailure;

    /// <summary>After every write that went through: for those who try what a power cut at that moment would leave.</summary>
    public static Signal Written { get; } = new();

    static void WriteAllBytes(string path, ReadOnlySpan<byte> contents)
    {
        Write(path, contents);
        Written.Raise();
    }

    static void Write(string path, ReadOnlySpan<byte> contents)
    {
        lock (Sync)
        {
            path = Path.GetFullPath(path);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var temporary = path + ".tmp";
            using (var file = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.None))
            {
                file.Write(contents);
                file.Flush(flushToDisk: true);
            }
            Replace(path, temporary, RecoveredPaths.Contains(path) ? null : path + ".bak");
            // The new file is on the disk, but its name may still be in memory alone: a power cut would bring back the old one.
            using (var placed = File.OpenHandle(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete))
                RandomAccess.FlushToDisk(placed);
            RecoveredPaths.Remove(path);
        }
    }

    /// <param name="backup">What the file is called from now on that was there; null when nobody needs it.</param>
    static void Replace(string path, string temporary, string? backup)
    {
        if (File.Exists(path))
        {
            try
            {
                File.Replace(temporary, path, backup);
                return;
            }
            catch (Exception problem) when (problem is PlatformNotSupportedException or IOException)
            {
                if (!File.Exists(temporary))
                    return; // it went through all the same
            }
            if (backup == null)
                File.Delete(path);
            else
                File.Move(path, backup, overwrite: true);
        }
        File.Move(temporary, path);
    }

    /// <summary>False when the disk refused; the first time that is logged.</summary>
    public static bool TryWriteAllText(string path, string contents) => TryWriteAllBytes(path, Utf8.GetBytes(contents));

    internal static bool TryWriteAllBytes(string path, ReadOnlySpan<byte> contents)
    {
        try
        {
            WriteAllBytes(path, contents);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            try
            {
                File.Delete(Path.GetFullPath(path) + ".tmp");
            }
            catch (Exception left) when (left is IOException or UnauthorizedAccessException)
            {
                // The next write replaces it.
            }
            if (!reportedWriteFailure)
                Log.Here.Warning($"Save skipped ({problem.GetType().Name}): {Path.GetFileName(path)}");
            reportedWriteFailure = true;
            return false;
        }
    }

    /// <summary>Reads the file, or its backup where the file is missing, unreadable or not valid.</summary>
    public static bool TryReadAllText(string path, Predicate<string>? isValid, out string? contents)
    {
        lock (Sync)
        {
            if (TryRead(path, isValid, out contents))
                return true;
            if (!TryRead(path + ".bak", isValid, out contents))
                return false;
            KeepBackupOf(path);
            return true;
        }
    }

    /// <summary>The file is broken: the next write does not make it the backup.</summary>
    internal static void KeepBackupOf(string path)
    {
        lock (Sync)
            RecoveredPaths.Add(Path.GetFullPath(path));
    }

    public static bool TryRead(string path, Predicate<string>? isValid, out string? contents)
    {
        contents = null;
        try
        {
            if (!File.Exists(path))
                return false;
            var text = File.ReadAllText(path);
            if (string.IsNullOrWhiteSpace(text) || isValid != null && !isValid(text))
                return false;
            contents = text;
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentException or FormatException)
        {
            return false;
        }
    }
}
