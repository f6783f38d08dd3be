using System.Buffers;
using System.Globalization;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Writes each report as a line of JSON into a file next to the saved game. A full file replaces the older one.</summary>
public sealed class EventFile(EventRing ring, int mostBytes = 1 << 20) : Component
{
    public const string Name = "events.jsonl", OlderName = "events.old.jsonl";

    readonly ArrayBufferWriter<byte> waiting = new();
    bool hasComplained;

    protected override void Created() => ring.Written.Add(Write);

    protected override void AfterLayout() => Flush();
    protected override void Destroyed() => Flush(isLast: true);

    void Write(Report report)
    {
        using (var json = new Utf8JsonWriter(waiting))
        {
            json.WriteStartObject();
            json.WriteString("utc", App.Calendar.Utc);
            json.WriteString("to", report.Channel);
            json.WriteString("name", report.Name);
            if (report.Value is { } value)
                Write(json, "value", Math.Round(value, 3));
            if (report.Data is { Count: > 0 } data)
            {
                json.WriteStartObject("data");
                foreach (var (key, each) in data)
                    Write(json, key, each);
                json.WriteEndObject();
            }
            json.WriteEndObject();
        }
        waiting.Write("\n"u8);
        if (IsDestroyed)
            Flush(isLast: true);
    }

    static void Write(Utf8JsonWriter json, string key, object value)
    {
        var text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        json.WritePropertyName(key);
        if (value is bool truth)
            json.WriteBooleanValue(truth);
        else if (value is JsonElement || value is int or long or decimal or float or double && double.IsFinite(Convert.ToDouble(value)))
            json.WriteRawValue(text);
        else
            json.WriteStringValue(text);
    }

    void Flush(bool isLast = false)
    {
        if (isLast)
            SaveQueue.Finish();
        // The frame's save reaches the disk first. So if the file contains a step that is only reported once, the saved game knows that it
        // was. If that save hangs, the game doesn't wait for it.
        if (waiting.WrittenCount == 0 || SaveQueue.IsBusy)
            return;
        try
        {
            var file = new FileInfo(Path.Combine(App.Folder, Name));
            if (file.Exists && file.Length + waiting.WrittenCount > mostBytes)
                File.Move(file.FullName, Path.Combine(App.Folder, OlderName), overwrite: true);
            File.AppendAllBytes(file.FullName, waiting.WrittenSpan);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            if (!hasComplained)
                App.Log.Warning($"{Name} could not be written: {problem.Message}");
            hasComplained = true;
        }
        waiting.ResetWrittenCount();
    }
}
