namespace Tollaven;

/// <summary>Makes the next start a first one.</summary>
public static class JsonDataResetter
{
    /// <summary>Only while no scene is open: whoever is still at work would save again.</summary>
    public static void ResetJsonData()
    {
        // "store.json", and beside it "store.json.bak" and what a broken write or read left behind. Journals lie in folders.
        foreach (var file in Directory.GetFiles(Game.App.Folder, "*.json*", SearchOption.AllDirectories))
            File.Delete(file);
        Game.Store.Clear();
        Game.Store.Save();
    }
}
