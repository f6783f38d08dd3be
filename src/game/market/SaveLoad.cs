using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>
/// Remembers where the player's things of one kind stand. The list is kept in the store beside money, orders and shelves, so that one
/// write saves all that an action changed, or nothing of it.
/// </summary>
public abstract class SaveLoad
{
    sealed record SavedData(string Id, int Index, float[] Place, float[] Turn);

    readonly string key;
    readonly List<SavedData> data;

    protected SaveLoad(string savingObjectName)
    {
        key = savingObjectName + "_save";
        data = JsonSerializer.Deserialize<List<SavedData>>(Game.Store.Get(key, "[]"))!;
    }

    /// <summary>A new thing of this kind; null when this version of the game doesn't know it. Its record stays for one that does.</summary>
    protected abstract SaveableObject? Make(int index);

    /// <summary>Puts everything back where it stood.</summary>
    public void InitializeContents(Scene scene)
    {
        foreach (var saved in data)
        {
            if (Make(saved.Index) is not { } thing)
                continue;
            thing.id = saved.Id;
            thing.Node.Position = new(saved.Place);
            thing.Node.Rotation = new(saved.Turn[0], saved.Turn[1], saved.Turn[2], saved.Turn[3]);
            scene.Add(thing.Node);
        }
    }

    public bool IsSavedBefore(string id) => data.Exists(saved => saved.Id == id);

    /// <summary>It belongs to the station from now on, or was moved.</summary>
    public void Save(SaveableObject thing)
    {
        if (thing.id == "")
            thing.id = Guid.NewGuid().ToString();
        var (place, turn) = (thing.Node.WorldPosition, thing.Node.WorldRotation);
        var saved = new SavedData(thing.id, thing.IndexInList, [place.X, place.Y, place.Z], [turn.X, turn.Y, turn.Z, turn.W]);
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
        Game.Store.Set(key, JsonSerializer.Serialize(data));
        StationPreferenceBatch.SaveSoon();
    }
}

/// <summary>A thing that stands tomorrow where it stands today.</summary>
public abstract class SaveableObject : Component
{
    /// <summary>Its name in the saved game. Things that were there from the start have fixed ones.</summary>
    public string id = "";

    protected abstract SaveLoad saveLoad { get; }
    /// <summary>What kind of thing it is, as a number that never changes.</summary>
    public abstract int IndexInList { get; }

    /// <summary>It belongs to the station from now on.</summary>
    public void Save() => saveLoad.Save(this);

    /// <summary>It was moved. What is gone by now stays gone.</summary>
    public void ReSave()
    {
        if (saveLoad.IsSavedBefore(id))
            saveLoad.Save(this);
    }

    public virtual void UnSave() => saveLoad.DeleteSave(id);
}
