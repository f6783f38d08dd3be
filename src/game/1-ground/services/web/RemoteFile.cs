using System.Text.Json;

namespace Tollaven;

/// <summary>
/// Reads the remote values from a file on this machine: a JSON object of texts and numbers. Without the file, there are none.
/// </summary>
public sealed class RemoteFile(string path) : IRemoteConfig
{
    public void Fetch(Action<IReadOnlyDictionary<string, string>?> fetched) => fetched(File.Exists(path) ? Read() : []);

    Dictionary<string, string>? Read()
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(path))
                ?.ToDictionary(pair => pair.Key, pair => pair.Value.ToString());
        }
        catch (Exception problem) when (problem is JsonException or IOException or UnauthorizedAccessException)
        {
            Game.Log.Error($"{Path.GetFileName(path)} could not be read, so the last good values are used: {problem.Message}");
            return null;
        }
    }
}
