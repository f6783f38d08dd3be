using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Makes sure that a crash neither loses nor repeats any part of a paid round. If the disk refuses a write, an IOException is thrown
/// and no paid round begins until the next start, which pays what the player is still owed.
/// </summary>
// A round is fully decided before it begins. Then it makes these changes:
//   Commit   takes the bet, saves the jackpots and records that the whole win is owed.
//   Settle   pays a part of the win once the player has seen it.
//   Finish   pays the rest.
//
// Each change has three steps, and Change is the only method that begins one:
//   1. The journal file announces the change.
//   2. The store makes the change and keeps a copy of the announcement, the checkpoint, in the same write.
//   3. The journal file says that the change is applied.
//
// After a crash, file and checkpoint tell which step is missing. CompleteLastChange makes up for it, and Recover pays what is still owed.
// While the game runs, the checkpoint in memory is always right, even if the disk refused a write.
public static partial class SlotRoundJournal
{
    public const string AppliedRevisionKey = "Casino.SlotJournal.AppliedRevision";
    public const string AppliedRecordKey = "Casino.SlotJournal.AppliedRecord";

    const int LastRevisions = int.MaxValue - 1_000_000; // a million are left, more than anybody can use before the next start

    static string? liveRound;

    public static bool HasLiveRound => liveRound != null;
    public static bool IsUnavailable { get; private set; }
    public static string PathName => Path.Combine(Game.App.Folder, "Casino", "SlotRound.v1.json");

    static Record? Checkpoint => Record.Parse(Game.Store.Get(AppliedRecordKey, ""));
    static int AppliedRevision => Math.Max(Game.Store.Get(AppliedRevisionKey, 0), Checkpoint?.revision ?? 0);

    public static void ResetSession()
    {
        liveRound = null;
        IsUnavailable = false;
    }

    /// <summary>
    /// Settles the round that was interrupted when the game last closed, even if files are damaged. Has to run before any balance is read.
    /// </summary>
    public static void Bootstrap()
    {
        try
        {
            // If the saved game was lost, the new one must not get the money that the old one was owed.
            var filed = Game.Store.LostGame == null ? Read() : null;
            if (filed == null)
                SetFilesAside();
            CompleteLastChange(filed);
            if (AppliedRevision >= LastRevisions)
                RestartRevisions();
            Recover();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            IsUnavailable = true;
            Game.Log.Warning($"The last slot round could not be recovered: {problem.Message}");
        }
    }

    /// <summary>Takes the bet, saves the jackpots and records that the reward is owed. A crash can't separate these.</summary>
    /// <returns>The round's id, for Settle and Finish.</returns>
    public static string Commit(double chipBalance, float bet, float reward, Dictionary<string, float> pools)
    {
        if (HasLiveRound || IsUnavailable)
            throw new InvalidOperationException("A paid slot round cannot start until the previous save is recovered.");
        if (!(bet > 0 && IsAmount(chipBalance - bet)))
            throw new ArgumentOutOfRangeException(nameof(bet));
        if (!IsAmount(reward))
            throw new ArgumentOutOfRangeException(nameof(reward));
        if (pools.Any(pool => pool.Key == "" || Write.IsMoney(pool.Key) || !IsAmount(pool.Value)))
            throw new ArgumentException("Invalid jackpot snapshot.", nameof(pools));

        Recover();
        var round = Record.Begin(reward);
        Change(round, [new(CurrencyBaseManager.ChipsKey, chipBalance - bet), .. pools.Select(pool => new Write(pool.Key, pool.Value))]);
        return liveRound = round.id;
    }

    /// <summary>Pays a part of the win as cash. Each payment is made only once, even if it is asked for again.</summary>
    public static void Settle(string round, float amount, string payment)
    {
        if (!(amount > 0 && IsAmount(amount)) || Checkpoint is not { } record || record.id != round || record.settled.Contains(payment))
            return;
        Transfer(record with { settled = [.. record.settled, payment] }, MathF.Min(amount, record.remaining));
        CasinoCashPayout.FlushPending();
    }

    /// <summary>Pays the rest of the win and ends the round.</summary>
    public static void Finish(string round)
    {
        if (liveRound == round)
            liveRound = null;
        if (Checkpoint is { } record && record.id == round)
        {
            Transfer(record, record.remaining);
            CasinoCashPayout.FlushPending();
        }
    }

    /// <summary>Turns the rest of an interrupted round into pending cash.</summary>
    static void Recover()
    {
        if (Checkpoint is { } record)
            Transfer(record, record.remaining);
    }

    /// <summary>Turns owed chips into pending cash.</summary>
    static void Transfer(Record record, float amount)
    {
        if (amount <= 0)
            return;
        var pending = CasinoCashPayout.CashValue(amount) + Money.Dollars(Math.Max(0, SavedMoney.Read(CasinoCashPayout.PendingCashKey)));
        Change(record with { remaining = MathF.Max(0, record.remaining - amount) }, [new(CasinoCashPayout.PendingCashKey, pending)]);
    }

    static void Change(Record record, Write[] writes)
    {
        // The new values build on the store in memory, so the disk has to have that store first.
        SaveStore();
        var announced = record with { revision = NextRevision(), applied = false, writes = writes };
        if (!AtomicSaveFile.TryWriteAllText(PathName, announced.ToJson()))
        {
            // The file may be in place all the same. It must not change balances that are saved from now on, so its revision is used up.
            SetCheckpoint((Checkpoint ?? Record.Begin(reward: 0)) with { revision = announced.revision });
            throw Failure("The paid slot journal could not be written.");
        }
        Apply(announced);
    }

    /// <summary>Makes an announced change: steps 2 and 3.</summary>
    static void Apply(Record announced)
    {
        foreach (var write in announced.writes)
            write.ToStore();
        SaveCheckpoint(announced);
        // Nothing has to wait for step 3, because the next start can make up for it.
        SaveQueue.Add(PathName, JsonSerializer.SerializeToUtf8Bytes(announced with { applied = true }));
    }

    /// <summary>Makes up for the missing steps if a crash interrupted the last change.</summary>
    /// <param name="filed">The contents of the journal file. Null if there is none.</param>
    static void CompleteLastChange(Record? filed)
    {
        var (checkpoint, appliedRevision) = (Checkpoint, AppliedRevision);
        if ((filed ?? checkpoint) is not { } record)
            return;

        if (record.revision > appliedRevision)
        {
            // Step 2 is missing. If the file says that it was done, the store has been restored from its backup since.
            if (record.applied)
                Game.Log.Warning("The applied slot balance checkpoint is missing.");
            Apply(record);
            return;
        }

        if (checkpoint?.revision != appliedRevision)
        {
            Game.Log.Warning(checkpoint == null
                ? "The applied slot checkpoint could not be read."
                : "The applied slot checkpoint revision is inconsistent.");
            // An older record doesn't know what has been paid since.
            var remaining = record.revision == appliedRevision ? record.remaining : 0;
            checkpoint = record with { revision = appliedRevision, remaining = remaining };
        }
        else if (record.applied && (record.id, record.revision, record.remaining) == (checkpoint.id, appliedRevision, checkpoint.remaining))
            return;
        // Only step 3 is missing. The balances may have changed since step 2, so it must not be repeated.
        Apply(checkpoint with { writes = [] });
    }

    static int NextRevision() =>
        AppliedRevision is < int.MaxValue and var last ? last + 1 : throw Failure("Slot journal revision limit reached.");

    static Record? Read() =>
        AtomicSaveFile.TryReadAllText(PathName, json => Record.Parse(json) != null, out var json) ? Record.Parse(json!) : null;

    static void SetCheckpoint(Record record)
    {
        Game.Store.Set(AppliedRevisionKey, record.revision);
        Game.Store.Set(AppliedRecordKey, (record with { applied = false }).ToJson());
    }

    static void SaveCheckpoint(Record record)
    {
        SetCheckpoint(record);
        SaveStore();
    }

    static void SaveStore()
    {
        if (!Game.Store.Save())
            throw Failure("The slot balance checkpoint could not be written.");
    }

    static IOException Failure(string message)
    {
        IsUnavailable = true;
        return new(message);
    }

    static void SetFilesAside()
    {
        foreach (var file in ((string[])[PathName, PathName + ".bak"]).Where(File.Exists))
            File.Move(file, $"{file}.damaged-{DateTime.UtcNow:yyyyMMddHHmmss}", overwrite: true);
    }

    /// <summary>Begins again at revision 1, before the numbers run out.</summary>
    static void RestartRevisions()
    {
        var last = Checkpoint;
        SetFilesAside();
        Game.Store.Delete(AppliedRevisionKey);
        if (last != null)
            SaveCheckpoint(last with { revision = 1 });
    }
}
