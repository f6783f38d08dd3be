using Tollaven.Engine;

namespace Tollaven;

/// <summary>A thing that stands tomorrow where it stands today.</summary>
public abstract class SaveableObject : Component
{
    /// <summary>Its name in the saved game. Things that were there from the start have fixed ones.</summary>
    public string id = "";

    protected abstract SaveLoad saveLoad { get; }
    /// <summary>What kind of thing it is, as a number that never changes.</summary>
    public abstract int IndexInList { get; }

    protected bool IsSaved => saveLoad.IsSavedBefore(id);

    /// <summary>It belongs to the station from now on.</summary>
    public void Save() => saveLoad.Save(this);

    /// <summary>It was moved. What is gone by now stays gone.</summary>
    public void ReSave()
    {
        if (IsSaved)
            saveLoad.Save(this);
    }

    public virtual void UnSave() => saveLoad.DeleteSave(id);
}
