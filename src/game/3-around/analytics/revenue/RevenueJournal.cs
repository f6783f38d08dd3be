using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Keeps each record in the store until event analytics and cloud analytics have both received it.</summary>
public sealed class RevenueJournal
{
    public const string PendingKey = "Revenue.V1.Pending";
    const string DonePrefix = "Revenue.V1.Purchase.";

    sealed record Stored(List<RevenueRecord?>? Records = null);

    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web) { RespectNullableAnnotations = true };

    readonly Store store;
    readonly List<RevenueRecord> records = [];
    bool flushing;

    public RevenueJournal(Store store)
    {
        this.store = store;
        var text = store.Get(PendingKey, "");
        try
        {
            if (text != "")
                records.AddRange(JsonSerializer.Deserialize<Stored>(text, format)?.Records?.OfType<RevenueRecord>() ?? []);
        }
        catch (JsonException problem)
        {
            Game.Log.Error("Revenue journal could not be read: " + problem.GetType().Name);
            store.Set(PendingKey + ".damaged", text);
            Save();
        }
    }

    public int Count => records.Count;

    public RevenueRecord? Find(string id) => records.Find(record => record.Id == id);
    public bool WasDelivered(string purchaseKey) => store.Get(DonePrefix + purchaseKey, false);
    public void Add(RevenueRecord record) => records.Add(record);

    public void Save()
    {
        store.Set(PendingKey, JsonSerializer.Serialize(new Stored([.. records]), format));
        StationPreferenceBatch.Save();
    }

    public void Flush()
    {
        if (flushing)
            return;
        flushing = true;
        // Nothing is sent before the last change is on the disk. Otherwise, the next run might not know about it and would send it again.
        for (var i = 0; i < records.Count && store.IsSaved; i++)
        {
            var record = records[i];
            var taken = false;
            if (!record.EventAnalyticsDone && Services.Events.IsReady)
                taken |= record.EventAnalyticsDone = Attempt("Event analytics", RevenueReports.SendEventAnalytics, record);
            if (!record.CloudAnalyticsDone && Services.Cloud.IsReady)
                taken |= record.CloudAnalyticsDone = Attempt("Cloud analytics", RevenueReports.SendCloudAnalytics, record);
            var isDone = record is { EventAnalyticsDone: true, CloudAnalyticsDone: true };
            if (isDone)
                records.RemoveAt(i--);
            if (isDone && record.Purchase)
                store.Set(DonePrefix + record.Id, true);
            if (taken || isDone)
                Save();
        }
        flushing = false;
    }

    static bool Attempt(string destination, Action<RevenueRecord> send, RevenueRecord record)
    {
        if (Services.Try(() => send(record), out var problem))
            return true;
        Game.Log.Warning($"Revenue: {destination} submission deferred ({problem.GetType().Name}).");
        return false;
    }
}
