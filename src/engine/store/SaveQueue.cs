using System.Buffers;

namespace Tollaven.Engine;

/// <summary>
/// Writes files in the background, so that a slow disk never holds up a frame. Before a file's turn comes, newer contents replace older
/// ones. So a slow disk is never far behind, but after a power cut, one file may be newer than another.
/// </summary>
public static class SaveQueue
{
    /// <param name="Buffer">From the shared pool, because files of an advanced game are large and written often.</param>
    readonly record struct Job(string Path, byte[] Buffer, int Length, Action<bool>? Written);

    static readonly OrderedDictionary<string, Job> waiting = [];
    static Task working = Task.CompletedTask;

    /// <summary>If false, Add writes the file at once. Without a window, nobody sees a long frame.</summary>
    public static bool IsInBackground { get; set; }

    /// <summary>True until everything is on the disk.</summary>
    public static bool IsBusy => !working.IsCompleted;

    /// <summary>How many files have been written. If this stands still while the queue is busy, the disk hangs.</summary>
    public static int Progress { get; private set; }

    /// <param name="written">May be called on another thread. Gets false if the file can't be written.</param>
    public static void Add(string path, ReadOnlySpan<byte> contents, Action<bool>? written = null)
    {
        if (!IsInBackground)
        {
            var succeeded = AtomicSaveFile.TryWriteAllBytes(path, contents);
            written?.Invoke(succeeded);
            return;
        }
        var job = new Job(path, ArrayPool<byte>.Shared.Rent(contents.Length), contents.Length, written);
        contents.CopyTo(job.Buffer);
        lock (waiting)
        {
            if (waiting.TryGetValue(path, out var older))
                ArrayPool<byte>.Shared.Return(older.Buffer);
            waiting[path] = job;
            if (!IsBusy)
            {
                var log = Log.Here;
                working = Task.Run(() => WriteAll(log));
            }
        }
    }

    /// <summary>How long Finish waits. Only limited once a player has chosen to leave without saving, because the disk may hang.</summary>
    public static TimeSpan Patience { get; set; } = Timeout.InfiniteTimeSpan;

    /// <summary>Waits until everything is on the disk.</summary>
    public static void Finish()
    {
        if (!working.Wait(Patience))
            Patience = TimeSpan.Zero; // the game saves more than once while it closes
    }

    static void WriteAll(Log log)
    {
        log.Use();
        while (TakeNext() is { } job)
        {
            var succeeded = AtomicSaveFile.TryWriteAllBytes(job.Path, job.Buffer.AsSpan(0, job.Length));
            ArrayPool<byte>.Shared.Return(job.Buffer);
            job.Written?.Invoke(succeeded);
            if (succeeded)
                Progress++;
        }
    }

    static Job? TakeNext()
    {
        lock (waiting)
        {
            if (waiting.Count == 0)
            {
                working = Task.CompletedTask; // a job that is added now needs a new task
                return null;
            }
            var next = waiting.GetAt(0).Value;
            waiting.RemoveAt(0);
            return next;
        }
    }
}
