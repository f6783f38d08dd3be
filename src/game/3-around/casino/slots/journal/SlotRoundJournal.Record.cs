using System.Text.Json;

namespace Tollaven;

public static partial class SlotRoundJournal
{
    /// <summary>The value itself, never a difference: written twice, it does no harm.</summary>
    sealed record Write(string key, double value);

    /// <summary>One change of the balances, and how the round stands after it.</summary>
    /// <param name="revision">Rises with every change, across rounds and starts of the game.</param>
    /// <param name="remaining">Chips of the win that have not become cash yet.</param>
    /// <param name="applied">Its writes have reached the store.</param>
    /// <param name="settled">The parts of the win that are paid.</param>
    sealed record Record(int version, string id, int revision, float remaining, bool applied, Write[] writes, string[] settled)
    {
        public const int Version = 1;

        public string ToJson() => JsonSerializer.Serialize(this);

        /// <summary>Null for anything that is not a sound record.</summary>
        public static Record? Parse(string json) =>
            SavedJson.Read<Record>(json, SavedJson.Complete) is { version: Version, revision: > 0, id: not "" } record
            && IsAmount(record.remaining) && record.writes.All(write => write is { key: not "" } && double.IsFinite(write.value))
                ? record
                : null;
    }

    static bool IsAmount(double value) => value >= 0 && double.IsFinite(value);
}
