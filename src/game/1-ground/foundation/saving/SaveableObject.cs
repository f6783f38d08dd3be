using Tollaven.Engine;

namespace Tollaven;

/// <summary>A thing whose place in the station is saved.</summary>
public abstract class SaveableObject : Component
{
    /// <summary>Identifies the thing in the saved game. Things that are there from the start have fixed ids.</summary>
    public string id = "";

    protected abstract SaveLoad saveLoad { get; }
    /// <summary>Says which kind of thing this is. The number is saved, so it must never change.</summary>
    public abstract int IndexInList { get; }

    protected bool IsSaved => saveLoad.IsSavedBefore(id);

    /// <summary>Adds the thing to the saved game.</summary>
    public void Save() => saveLoad.Save(this);

    /// <summary>Saves the new position, unless the thing has been removed from the saved game.</summary>
    public void ReSave()
    {
        if (IsSaved)
            saveLoad.Save(this);
    }

    public virtual void UnSave() => saveLoad.DeleteSave(id);
}
