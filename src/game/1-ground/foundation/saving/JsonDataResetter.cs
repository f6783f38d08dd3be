namespace Tollaven;

/// <summary>Deletes the saved game, so that the next start is like the first one.</summary>
public static class JsonDataResetter
{
    /// <summary>Call this only while no scene is open, because open scenes would save again.</summary>
    public static void ResetJsonData()
    {
        // This also finds "store.json.bak", the remains of failed writes and reads, and the journals in subfolders.
        foreach (var file in Directory.GetFiles(Game.App.Folder, "*.json*", SearchOption.AllDirectories))
            File.Delete(file);
        Game.Store.Clear();
        Game.Store.Save();
    }
}
