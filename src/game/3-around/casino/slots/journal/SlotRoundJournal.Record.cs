using System.Text.Json;

namespace Tollaven;

public static partial class SlotRoundJournal
{
    /// <summary>The new value of a key in the store, never a difference. So repeating a write does no harm.</summary>
    sealed record Write(string key, double value)
    {
        public static bool IsMoney(string key) => key is CurrencyBaseManager.ChipsKey or CasinoCashPayout.PendingCashKey;

        public void ToStore()
        {
            if (IsMoney(key))
                SavedMoney.Write(key, Money.Cents(value));
            else
                Game.Store.Set(key, (float)value);
        }
    }

    /// <summary>One change of the balances, and the state of its round after the change.</summary>
    /// <param name="revision">Rises with every change, across rounds and starts of the game.</param>
    /// <param name="remaining">Chips of the win that have not become cash yet.</param>
    /// <param name="applied">True once the store has the writes.</param>
    /// <param name="settled">The parts of the win that are paid.</param>
    sealed record Record(int version, string id, int revision, float remaining, bool applied, Write[] writes, string[] settled)
    {
        const int Version = 1;

        /// <summary>A new round, before its first change.</summary>
        public static Record Begin(float reward) =>
            new(Version, Guid.NewGuid().ToString("N"), revision: 0, reward, applied: false, writes: [], settled: []);

        public string ToJson() => JsonSerializer.Serialize(this);

        /// <summary>Null if the text is not a valid record.</summary>
        public static Record? Parse(string json) =>
            SavedJson.Read<Record>(json, SavedJson.Complete) is { version: Version, revision: > 0, id: not "" } record
            && IsAmount(record.remaining) && record.writes.All(write => write is { key: not "" } && double.IsFinite(write.value))
                ? record
                : null;
    }

    static bool IsAmount(double value) => value >= 0 && double.IsFinite(value);
}
