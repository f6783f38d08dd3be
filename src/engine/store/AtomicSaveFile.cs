using System.Text;

namespace Tollaven.Engine;

/// <summary>
/// Writes text files completely or not at all. The previous version is kept as a backup, which is read if the file is damaged.
/// </summary>
public static class AtomicSaveFile
{
    static readonly Lock Sync = new();
    static readonly UTF8Encoding Utf8 = new(false);
    // Damaged files whose backup was read instead. The next write must not turn the damaged file into the backup.
    static readonly HashSet<string> RecoveredPaths = [];
    static bool reportedWriteFailure;

    /// <summary>Raised after every successful write. Tests use it to try a power cut at that moment.</summary>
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
            // The contents are on the disk, but the renaming may not be yet. Then a power cut would bring back the old file.
            using (var placed = File.OpenHandle(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete))
                RandomAccess.FlushToDisk(placed);
            RecoveredPaths.Remove(path);
        }
    }

    /// <param name="backup">The new name of the existing file. Null to delete it.</param>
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
                    return; // the file was replaced in spite of the error
            }
            if (backup == null)
                File.Delete(path);
            else
                File.Move(path, backup, overwrite: true);
        }
        File.Move(temporary, path);
    }

    /// <summary>Returns false if the file can't be written. Only the first failure is logged.</summary>
    public static bool TryWriteAllText(string path, string contents) => TryWriteAllBytes(path, Utf8.GetBytes(contents));

    internal static bool TryWriteAllBytes(string path, ReadOnlySpan<byte> contents)
    {
        try
        {
            WriteAllBytes(path, contents);
            return true;
        }
        catch (Exception problem) // also other kinds than IOException, for example if the system doesn't allow files of this size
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

    /// <summary>Reads the file, or its backup if the file is missing, unreadable or invalid.</summary>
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

    /// <summary>Call this for a damaged file. The next write then keeps the existing backup.</summary>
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
