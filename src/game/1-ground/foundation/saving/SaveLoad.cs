using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Saves where the player's things of one kind are. The list is in the store, together with money, orders and shelves. So one write saves
/// everything that an action changed, or nothing of it.
/// </summary>
public abstract class SaveLoad
{
    sealed record SavedData(Vector3 Position, Quaternion Rotation, int Index, string Id)
    {
        const float Farthest = 1000;

        /// <summary>True if the thing is in the town and its rotation is valid.</summary>
        public bool IsValid => Position.Length() < Farthest && MathF.Abs(Rotation.Length() - 1) < 0.01f;
    }

    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
    };

    readonly string key;
    readonly List<SavedData> data = [];

    /// <summary>Reads the saved list. Damaged records are skipped, and a copy of the damaged list is kept.</summary>
    protected SaveLoad(string savingObjectName)
    {
        key = savingObjectName + "_save";
        var text = Game.Store.Get(key, "[]");
        var records = SavedJson.Read<JsonElement[]>(text);
        data.AddRange((records ?? []).Select(record => SavedJson.Read<SavedData>(record.GetRawText(), format))
            .OfType<SavedData>().Where(saved => saved.IsValid));
        if (data.Count != records?.Length)
            SavedJson.KeepDamaged(key, text, savingObjectName);
    }

    /// <summary>
    /// Makes the thing with this <see cref="SaveableObject.IndexInList"/>. Null if this version of the game doesn't know it. Its record is
    /// kept for a version that does.
    /// </summary>
    protected abstract SaveableObject? Make(int index);

    /// <summary>Puts everything back where it was.</summary>
    public void InitializeContents(Scene scene)
    {
        foreach (var saved in data)
        {
            if (Make(saved.Index) is not { } thing)
                continue;
            thing.id = saved.Id;
            (thing.Node.Position, thing.Node.Rotation) = (saved.Position, saved.Rotation);
            scene.Add(thing.Node);
        }
    }

    public bool IsSavedBefore(string id)
    {
        foreach (var saved in data)
        {
            if (saved.Id == id)
                return true;
        }
        return false;
    }

    /// <summary>Adds the thing to the saved game, or updates its position.</summary>
    public void Save(SaveableObject thing)
    {
        if (thing.id == "")
            thing.id = Guid.NewGuid().ToString();
        var saved = new SavedData(thing.Node.WorldPosition, thing.Node.WorldRotation, thing.IndexInList, thing.id);
        var at = data.FindIndex(each => each.Id == thing.id);
        if (at < 0)
            data.Add(saved);
        else
            data[at] = saved;
        Write();
    }

    internal void DeleteSave(string id)
    {
        data.RemoveAll(saved => saved.Id == id);
        Write();
    }

    void Write()
    {
        Game.Store.Set(key, JsonSerializer.Serialize(data, format));
        StationPreferenceBatch.SaveSoon();
    }
}
