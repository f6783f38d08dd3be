using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Sees to it that no crash costs or doubles a round. Each change is written to a file of its own first, then to the store together
/// with a copy of its record (the checkpoint), and then ticked off in the file. What the disk refuses is thrown as an IOException,
/// and no paid round begins until the next start.
/// </summary>
public static partial class SlotRoundJournal
{
    public const string AppliedRevisionKey = "Casino.SlotJournal.AppliedRevision";
    public const string AppliedRecordKey = "Casino.SlotJournal.AppliedRecord";

    const int LastRevisions = int.MaxValue - 1_000_000; // nobody plays through the rest in one sitting

    static string? liveRound;
    static Record? written;

    public static bool HasLiveRound => liveRound != null;
    public static bool IsUnavailable { get; private set; }
    public static string PathName => Path.Combine(Game.App.Folder, "Casino", "SlotRound.v1.json");

    static Record? Checkpoint => Record.Parse(Game.Store.Get(AppliedRecordKey, ""));
    static int AppliedRevision => Math.Max(Game.Store.Get(AppliedRevisionKey, 0), Checkpoint?.revision ?? 0);
    static IEnumerable<string> Files => ((string[])[PathName, PathName + ".bak"]).Where(File.Exists);

    public static void ResetSession()
    {
        liveRound = null;
        written = null;
        IsUnavailable = false;
    }

    /// <summary>Before anybody has read a balance: finishes what the last run left, whatever state its files are in.</summary>
    public static void Bootstrap()
    {
        try
        {
            // What a lost game was owed, it must not pay to the new one.
            if (ReadFile() == null || Game.Store.LostGame != null)
                SetFilesAside();
            if ((Current()?.revision ?? AppliedRevision) >= LastRevisions)
                CountAnew();
            Recover();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            IsUnavailable = true;
            Game.Log.Warning($"The last slot round could not be recovered: {problem.Message}");
        }
    }

    /// <summary>Takes the bet, keeps the jackpots and owes the reward, all or nothing. The answer names the round.</summary>
    public static string Commit(double chipBalance, float bet, float reward, Dictionary<string, float> pools)
    {
        if (HasLiveRound || IsUnavailable)
            throw new InvalidOperationException("A paid slot round cannot start until the previous save is recovered.");
        if (!(bet > 0 && IsAmount(chipBalance - bet)))
            throw new ArgumentOutOfRangeException(nameof(bet));
        if (!IsAmount(reward))
            throw new ArgumentOutOfRangeException(nameof(reward));
        if (pools.Any(pool => pool.Key is "" or CurrencyBaseManager.ChipsKey or CasinoCashPayout.PendingCashKey || !IsAmount(pool.Value)))
            throw new ArgumentException("Invalid jackpot snapshot.", nameof(pools));

        written = null;
        Recover();
        Write[] writes = [new(CurrencyBaseManager.ChipsKey, chipBalance - bet), .. pools.Select(pool => new Write(pool.Key, pool.Value))];
        var id = Guid.NewGuid().ToString("N");
        Apply(Save(new(Record.Version, id, NextRevision(), reward, applied: false, writes, settled: [])));
        return liveRound = id;
    }

    /// <summary>Pays a part of the win as cash: once, however often it is asked for.</summary>
    public static void Settle(string round, float amount, string payment)
    {
        if (!(amount > 0 && IsAmount(amount)) || Current() is not { } record || record.id != round || record.settled.Contains(payment))
            return;
        Transfer(record with { settled = [.. record.settled, payment] }, MathF.Min(amount, record.remaining));
        CasinoCashPayout.FlushPending();
    }

    /// <summary>Pays whatever is still owed.</summary>
    public static void Finish(string round)
    {
        if (Current() is { } record && record.id == round)
        {
            Transfer(record, record.remaining);
            CasinoCashPayout.FlushPending();
        }
        if (liveRound == round)
            liveRound = null;
        written = null;
    }

    /// <summary>The rest of a round that nobody plays any more becomes pending cash.</summary>
    static void Recover()
    {
        if (Current() is { } record)
            Transfer(record, record.remaining);
    }

    static void Transfer(Record record, float amount)
    {
        if (amount <= 0)
            return;
        var pending = CasinoCashPayout.CashValue(amount) + Money.Dollars(Math.Max(0, SavedMoney.Read(CasinoCashPayout.PendingCashKey)));
        Apply(Save(record with
        {
            revision = NextRevision(),
            remaining = MathF.Max(0, record.remaining - amount),
            applied = false,
            writes = [new(CasinoCashPayout.PendingCashKey, pending)],
        }));
    }

    /// <summary>The newest record, once file and store agree on it. Without a file the checkpoint still knows what is owed.</summary>
    static Record? Current()
    {
        var record = written ?? ReadFile();
        if (record == null && Files.Any())
            throw RecoveryFailure("The paid slot journal and its backup could not be read. Preserving both for recovery.");
        return (record ?? Checkpoint) is { } found ? Apply(found) : null;
    }

    static Record Apply(Record record)
    {
        var stored = AppliedRevision;
        if (stored < record.revision)
        {
            // The store has fallen back to its backup, and catches up like after any crash.
            if (record.applied)
                Game.Log.Warning("The applied slot balance checkpoint is missing.");
            foreach (var write in record.writes)
            {
                if (write.key is CurrencyBaseManager.ChipsKey or CasinoCashPayout.PendingCashKey)
                    SavedMoney.Write(write.key, Money.Cents(write.value));
                else
                    Game.Store.Set(write.key, (float)write.value);
            }
            SaveCheckpoint(record);
            return Save(record with { applied = true });
        }

        // These writes have reached the store long ago. At most the file is behind.
        var checkpoint = Checkpoint;
        if (checkpoint?.revision != stored)
        {
            Game.Log.Warning(checkpoint == null
                ? "The applied slot checkpoint could not be read."
                : "The applied slot checkpoint revision is inconsistent.");
            // An older record can't tell what has been paid since.
            checkpoint = record with { revision = stored, remaining = record.revision == stored ? record.remaining : 0, writes = [] };
        }
        else if (record.applied && (record.id, record.revision) == (checkpoint.id, stored) && record.remaining == checkpoint.remaining)
            return record;
        SaveCheckpoint(checkpoint);
        return Save(checkpoint with { applied = true, writes = [] });
    }

    static int NextRevision() =>
        AppliedRevision is < int.MaxValue and var last ? last + 1 : throw RecoveryFailure("Slot journal revision limit reached.");

    static Record? ReadFile() =>
        AtomicSaveFile.TryReadAllText(PathName, json => Record.Parse(json) != null, out var json) ? Record.Parse(json!) : null;

    static Record Save(Record record)
    {
        written = null;
        if (!AtomicSaveFile.TryWriteAllText(PathName, record.ToJson()))
            throw RecoveryFailure("The paid slot journal could not be written.");
        return written = record;
    }

    static void SaveCheckpoint(Record record)
    {
        Game.Store.Set(AppliedRevisionKey, record.revision);
        Game.Store.Set(AppliedRecordKey, (record with { applied = false }).ToJson());
        if (!Game.Store.Save())
            throw RecoveryFailure("The slot balance checkpoint could not be written.");
    }

    static IOException RecoveryFailure(string message)
    {
        IsUnavailable = true;
        return new(message);
    }

    static void SetFilesAside()
    {
        foreach (var file in Files)
            File.Move(file, $"{file}.damaged-{DateTime.UtcNow:yyyyMMddHHmmss}", overwrite: true);
    }

    static void CountAnew()
    {
        var last = Checkpoint;
        SetFilesAside();
        written = null;
        Game.Store.Delete(AppliedRevisionKey);
        if (last != null)
            SaveCheckpoint(last with { revision = 1 });
    }
}
